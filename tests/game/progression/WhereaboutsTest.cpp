// Who stands where in the valleys, whatever the story has come to.
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/cargo/GeneralCargoController.h"
#include "game/localisation/TranslationTable.h"
#include "game/session/points/POIStateHandler.h"
#include "game/world/story/ProgressionBasedObject.h"
#include "tests/support/TestStory.h"

#include <regex>
#include <set>

namespace test {
namespace {

constexpr const char* k_Valleys[] = {"AmberValley", "ColdWater"};
constexpr const char* k_Truck = "the truck";
constexpr float k_InView = 23; // m along the road, from where the truck stops

// A place on the truck has no scene and counts as near every talk; otherwise z is the position
// along that scene's road.
struct Spot {
    std::string scene, place;
    float z = 0;
};

// What the story has come to: who has something to say at which point, and where everybody is.
struct Moment {
    std::string savedText;
    std::multimap<std::string, Spot> talks, people;
};

class TalksOfTheStory {
public:
    // Enters the people on the truck first, then goes through the points of each valley. A
    // multimap keeps equal names in the order they were added, so somebody's place on the truck
    // comes before their other places, and the search for doubles relies on that.
    Moment Now() const {
        ProgressionLogic& logic = *ContentManager::ProgressionLogic();
        Moment moment{logic.SerializeState()};
        for (const auto& package : GeneralCargoController::GetPackagesOnTruck())
            moment.people.emplace(ToLower(package->PackageId.substr(4)), Spot{"", k_Truck}); // PKG_Ada
        for (const char* scene : k_Valleys) {
            logic.InitializePerScene(scene);
            for (const auto& [id, state] : logic.POIStates())
                Add(*state, {scene, id, state->Config().PositionOnScene.z}, moment);
        }
        return moment;
    }

private:
    // A mission step hides the point's ordinary dialog, while lore and fast travel talks are added
    // to either. Quill is entered among the people straight from the step or dialog, without a
    // look at any figure.
    void Add(const POIState& offers, const Spot& spot, Moment& moment) const {
        bool isQuillWaiting = false;
        if (const auto step = offers.MissionStep()) {
            isQuillWaiting = step->MissionStep().ZiderIsWaiting;
            if (step->MissionStep().Dialogue)
                AddSpeakers(step->MissionStep().DialogId, spot, moment);
        } else if (const auto dialog = offers.Dialog()) {
            isQuillWaiting = dialog->Dialog->Has(DialogConfig::DialogExtras::ZiderIsWaiting);
            AddSpeakers(dialog->Dialog->DialogTextId(), spot, moment);
        }
        if (const auto lore = offers.LoreDialog())
            AddSpeakers(lore->LoreDialog->DialogTextId(), spot, moment);
        if (offers.HasExtras(POIExtras::FastTravel))
            AddSpeakers(POIStateHandler::FastTravelUseDialogId, spot, moment);
        if (isQuillWaiting)
            moment.people.emplace("quill", spot);
    }

    void AddSpeakers(const std::string& talk, const Spot& spot, Moment& moment) const {
        // Matches l_actor= and r_actor= alike and captures the bare name, such as ada from
        // r_actor=ada. The names null and duck are passed over below, so nobody has to stand
        // anywhere for them.
        static const std::regex actor("_actor=(\\w+)");
        if (talk == "DIAL_S203B") // on the radio
            return;
        // The added underscore ends the id, so DIAL_0101A finds DIAL_0101A_00 but no rows of a
        // longer id such as DIAL_0101AB.
        for (const auto& [key, data] : m_Texts.idToData)
            if (key.starts_with(talk + "_"))
                for (std::sregex_iterator it(data.begin(), data.end(), actor), end; it != end; ++it)
                    if ((*it)[1] != "null" && (*it)[1] != "duck")
                        moment.talks.emplace((*it)[1], spot);
    }

    TranslationTable m_Texts = TranslationTable::Load();
};

// A figure's mesh has its owner's name.
void AddFigures(const std::string& scene, std::vector<Moment>& moments) {
    const TestGame game(scene);
    const Object& places = *World::FindObject("Land/Places");
    // Inactive ones are included because an earlier moment may have switched them off, and they
    // must still hear of the next one to come back.
    const auto switches = places.FindAllInChildren<ProgressionBasedObject>(Search::IncludeInactive);
    for (Moment& moment : moments) {
        TestStory::Load(moment.savedText);
        for (const auto& it : switches)
            it->OnProgressionStateChanged();
        // Inactive objects are left out here, so a figure counts only in the moments that show it.
        for (const auto& it : places.FindAllInChildren<MeshRenderer>())
            if (it->mesh && it->GetObject().Name() == "Figure")
                moment.people.emplace(it->mesh->Name(),
                                      Spot{scene, it->GetObject().Parent()->Name(), it->GetObject().Position().z});
    }
}

} // namespace

TEST(Whereabouts, EverybodyIsWhereTheirTalkIsAndOnlyOnce) {
    std::vector<Moment> moments;
    {
        // This game ends with the block, before AddFigures starts one for each valley and loads
        // the saved texts there.
        TestStory story;
        const TalksOfTheStory talks;
        const auto note = [&](const std::string&) { moments.push_back(talks.Now()); };
        for (int seed = 0; seed < 10; ++seed) {
            TestStory::Load("");
            note("");
            ASSERT_NO_FATAL_FAILURE(story.PlayAtRandom(seed, note));
            story.Logic().EnterExploreMode();
            note("");
        }
    }
    for (const char* scene : k_Valleys)
        AddFigures(scene, moments);

    std::set<std::string> faults;
    for (const auto& [savedText, talks, people] : moments) {
        for (const auto& [who, where] : talks) {
            // Somebody with no place at all gives an empty range, for which none_of is true, so
            // that is a fault too.
            const auto [first, last] = people.equal_range(who);
            const auto isThere = [&](const auto& it) {
                return it.second.place == k_Truck ||
                       (it.second.scene == where.scene && std::abs(it.second.z - where.z) < k_InView);
            };
            if (std::none_of(first, last, isThere))
                faults.insert(Format("{} isn't at {}", who, where.place));
        }
        // Kit is also at his stops while somebody needs him further along the road.
        const auto isTwice = [](const auto& a, const auto& b) {
            // Two entries on the truck are no fault, but the truck followed by a place is. For kit
            // the two must be in one scene and less than 46 m apart: z 10 and 50 is a fault, 10
            // and 60 is not.
            return a.first == b.first && b.second.place != k_Truck &&
                   (a.first != "kit" ||
                    (a.second.scene == b.second.scene && std::abs(a.second.z - b.second.z) < 2 * k_InView));
        };
        // Equal names are neighbours in the multimap, so comparing adjacent entries is enough. The
        // search goes on one entry further, and three places give two faults.
        for (auto it = people.begin(); (it = std::adjacent_find(it, people.end(), isTwice)) != people.end(); ++it)
            faults.insert(Format("{} is at {} and {}", it->first, it->second.place, std::next(it)->second.place));
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

} // namespace test
