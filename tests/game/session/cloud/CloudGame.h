// A game with a cloud in a folder, and saves of any wanted progress for either side.
#pragma once

#include "engine/platform/FolderGameServices.h"
#include "engine/platform/Prefs.h"
#include "game/progression/ProgressionLogic.h"
#include "game/session/cloud/CloudSaveSync.h"
#include "game/session/cloud/PlayGamesManager.h"
#include "game/truck/loadout/PlayerDataLoader.h"
#include "tests/support/TestGame.h"

namespace test {

using Request = FolderGameServices::Request;
using Fate = FolderGameServices::Fate;
using enum SaveSlotType;

// A progression text of missions and pages that the story doesn't have, which count all the same.
inline std::string Progress(int missions, int pages = 0) {
    // Even without missions the text isn't empty, so Progress(0), a game just begun, differs from
    // no save at all. Progress(1, 1) gives one m entry in the Complete state and one c entry.
    std::string text = "dNone|0";
    for (int index = 0; index < missions; ++index)
        text += Format("|m{}|{}", index, int(MissionKeeperState::Complete));
    for (int index = 0; index < pages; ++index)
        text += Format("|c{}|1", index);
    return text;
}

// An empty progression leaves its slot out of the snapshot. Otherwise it comes with an empty
// player record, as the two belong together. Both slots get the same time.
inline SaveSnapshot SnapshotOf(const std::string& firstPass, const std::string& explore = {}, int64_t savedAt = 1000) {
    SaveSnapshot snapshot{.version = 3, .savedAtUtcTicks = savedAt, .exploreSavedAtUtcTicks = savedAt};
    if (!firstPass.empty())
        snapshot.prefs = {{"PlayerDataLoader", "{}"}, {"PROGRESSION_LOGIC", firstPass}};
    if (!explore.empty())
        snapshot.explorePrefs = {{"X_PlayerDataLoader", "{}"}, {"X_PROGRESSION_LOGIC", explore}};
    return snapshot;
}

class CloudGame : public TestGame {
public:
    // The base has already started a game without the cloud, so it must restart for the options to
    // count.
    CloudGame() {
        options.cloudFolder = data.path / "cloud";
        options.headlessFrameLength = 0.1;
        Restart();
    }
    // Stopping has to happen here: script and requests are gone by the time the base destructor
    // runs, and the callback set in Start uses both.
    ~CloudGame() { Stop(); } // which still asks the script

    // Creates the managers, which sign in.
    void Start() {
        // Set again on each start, because a restart brings new services. It looks up the member
        // script at the time of the request, so a test can change it midway. The count goes up
        // first, which lets a test wait for a request that then fails.
        Services().script = [this](Request request) {
            ++requests[request];
            return script ? script(request) : Fate{};
        };
        LoadScene(R"([{"template": "StorySystems"}, {"template": "Achievements"},
                      {"components": {"PlayGamesManager": {}}}])");
    }
    // Waits until the first sync is over and nothing is under way. A timeout fails the test but
    // returns only from here, so the caller's next lines still run.
    void Settle() {
        ASSERT_TRUE(RunUntil([] { return !CloudSaveSync::IsInitialSyncPending() && CloudSaveSync::IsIdle(); }, 400));
    }
    // Goes on with another data folder and the same cloud.
    void MoveTo(const std::string& machine) {
        Stop();
        // An empty name leads back to the folder that the game began with.
        options.dataFolder = data.path / machine;
        Restart();
    }
    // Only what was flushed is left, here and in the cloud.
    void Kill() {
        // The file is read before stopping and written back after it, since an orderly stop would
        // save what a killed process loses. Requests fail meanwhile, so that the stop can't upload
        // either. Start has to be called afterwards to get the managers back.
        const Path file = Prefs::File();
        const std::string flushed = ReadFile(file).value_or("{}");
        Services().script = [](Request) { return Fate{.fails = true}; };
        Stop();
        WriteFile(file, flushed);
        Restart();
    }

    static FolderGameServices& Services() { return dynamic_cast<FolderGameServices&>(*GameServices::Get()); }
    static void PutInCloud(const std::string& bytes) { Services().Store("progress.sav", {1, 0, bytes}); }
    static std::string CloudBytes() { return Services().Load("progress.sav").bytes; }
    int KeptCopies() const {
        // Files that couldn't be read are put aside under this extension, in the data folder of
        // the current machine.
        return int(std::ranges::count(FilesBelow(options.dataFolder), ".damaged", &Path::extension));
    }
    static std::string InCloud(SaveSlotType slot = FirstPass) {
        // A missing or unreadable cloud file gives an empty text, the same as a slot without
        // progress.
        return SaveSnapshot::TryParse(CloudBytes()).value_or(SaveSnapshot{}).GetValue(slot, "PROGRESSION_LOGIC");
    }
    static std::string Local(SaveSlotType slot = FirstPass) {
        return Prefs::GetString(SaveSlot::Key(slot, "PROGRESSION_LOGIC"));
    }
    // Changes the record of the active slot but asks for no upload; a call to Save has to follow
    // for that.
    static void Buy(const std::string& part) {
        PlayerData data = PlayerDataLoader::LoadData().value_or(PlayerData());
        data.BuyCarPart(part);
        PlayerDataLoader::SaveData(data);
    }
    static void Save(const std::string& progress) {
        // A progression needs a player record beside it to make a whole save, and one that exists
        // already must keep its parts.
        if (!PlayerDataLoader::LoadData())
            PlayerDataLoader::SaveData(PlayerData());
        // Without a slot given, the key is that of the active one.
        Prefs::SetString(SaveSlot::Key("PROGRESSION_LOGIC"), progress);
        CloudSaveSync::RequestUpload();
    }

    std::function<Fate(Request)> script;
    // Lives on over restarts, so the counts cover the whole test.
    std::map<Request, int> requests;
};

} // namespace test
