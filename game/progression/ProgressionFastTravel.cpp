// Fast-travel stops that the player has found, and the best times between them.
#include "game/progression/ContentManager.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/GameProgressController.h"
#include "game/session/points/OnSceneGatePOI.h"

namespace game {

namespace {

// Records are compared as whole milliseconds, so 12.3456 seconds becomes 12346. The floor of 1
// keeps a record from being zero.
int ToRecordMilliseconds(float seconds) {
    return std::max(1, RoundToInt(seconds * 1000));
}

} // namespace

// Needs m_Content to be set. A route with a missing end or no positive time gets no entry of its
// own, so lookups for it end at the default. If two entries join the same stops, in either
// direction, the later one replaces the earlier.
void ProgressionLogic::BuildFastTravelStartRecords() {
    m_FastTravelDefaultStartRecord = ToRecordMilliseconds(m_Content->FastTravelDefaultSeconds);
    for (const ContentCollection::FastTravelRoute& route : m_Content->FastTravelRoutes)
        if (!route.From.empty() && !route.To.empty() && route.Time() > 0)
            m_FastTravelStartRecords[GetFastTravelRouteKey(route.From, route.To)] = ToRecordMilliseconds(route.Time());
}

std::vector<const POI*> ProgressionLogic::GetFastTravelPOIs() const {
    return m_Content ? m_Content->GetFastTravelPOIs() : std::vector<const POI*>();
}

// An empty id is refused before it can enter the saved set.
bool ProgressionLogic::DiscoverFastTravel(const std::string& poiId) {
    return !poiId.empty() && m_DiscoveredFastTravelPOIs.Insert(poiId);
}

// The smaller id goes first, so both directions share one record: "b" to "a" and "a" to "b" both
// give "a>b".
std::string ProgressionLogic::GetFastTravelRouteKey(std::string_view fromPoiId, std::string_view toPoiId) {
    return Format("{}>{}", std::min(fromPoiId, toPoiId), std::max(fromPoiId, toPoiId));
}

// The player's own best comes first, then the route's start record, then the default. A first run
// therefore already has a time to beat.
int ProgressionLogic::GetFastTravelRecordMilliseconds(const std::string& routeKey) const {
    if (const int* best = m_FastTravelRecords.Find(routeKey))
        return *best;
    const int* target = m_FastTravelStartRecords.Find(routeKey);
    return target ? *target : m_FastTravelDefaultStartRecord;
}

float ProgressionLogic::GetFastTravelRecord(const std::string& fromPoiId, const std::string& toPoiId) const {
    return float(GetFastTravelRecordMilliseconds(GetFastTravelRouteKey(fromPoiId, toPoiId))) / 1000;
}

// Empty ids make this a cancel, since a run counts as active while its target is not empty.
void ProgressionLogic::StartFastTravelRun(const std::string& fromPoiId, const std::string& toPoiId) {
    m_FastTravelRunFrom = fromPoiId;
    m_FastTravelRunTo = toPoiId;
    m_FastTravelRunTime = 0;
}

ProgressionLogic::FastTravelResult ProgressionLogic::FinishFastTravelRun() {
    const std::string route = GetFastTravelRouteKey(m_FastTravelRunFrom, m_FastTravelRunTo);
    const int time = ToRecordMilliseconds(m_FastTravelRunTime);
    // Read before the new time is stored, as the result must report the record that stood until
    // now.
    const int previous = GetFastTravelRecordMilliseconds(route);
    // Equalling the record doesn't count. A run of 85.25 seconds against 90000 stores 85250 and
    // returns 85.25, 90 and true.
    if (time < previous)
        m_FastTravelRecords[route] = time;
    // This clears both ends and the clock, so the route and time had to be copied first.
    CancelFastTravelRun();
    return {float(time) / 1000, float(previous) / 1000, time < previous};
}

// Both ends of the run are kept and its clock goes back to zero. If no scene holds the starting
// stop, the run carries on with its time unchanged.
void ProgressionLogic::RestartFastTravelRun() {
    const Ref<SceneConfig> scene = ContentManager::FindSceneConfigWithPoi(m_FastTravelRunFrom);
    if (!scene)
        return Log::Error("[FastTravel] No scene contains POI {}", m_FastTravelRunFrom);
    m_FastTravelRunTime = 0;
    GameProgressController::RequestDirtClearOnTargetSceneGate();
    OnSceneGatePOI::TeleportToOtherScenePOI(scene, m_FastTravelRunFrom, false, true);
}

// Negative, infinite and NaN times show as "0s". Minutes are not split into hours, so 3725 gives
// "62m 5s".
std::string ProgressionLogic::FormatFastTravelTime(float seconds) {
    const int whole = std::isfinite(seconds) && seconds > 0 ? FloorToInt(seconds) : 0;
    return whole < 60 ? Format("{}s", whole) : Format("{}m {}s", whole / 60, whole % 60);
}

} // namespace game
