// The content check of the story: everything that a record names must exist, and every id must survive a save.
#pragma once

#include "engine/scene/Validation.h"
#include "game/progression/content/ContentCollection.h"

#include <set>

namespace game {

// Keeps references to the content and the validation, so both must outlive it. Use a new object
// for each run: the ids seen are never cleared, and a second Run would report them as duplicates.
class StoryCheck {
public:
    StoryCheck(const ContentCollection& content, Validation& validation);
    void Run();

private:
    void CheckScene(const SceneData& scene);
    void CheckMission(const MissionConfig& mission);
    void CheckStep(const MissionStep& step);
    void CheckContractor(std::string_view field, ContractorKey contractor);
    void CheckGoal(const MissionGoal& goal);
    void CheckDialog(const DialogConfig& dialog);
    void CheckVariable(Ref<VariableConfig> variable);
    void CheckRoutes();
    void CheckListing();

    void CheckId(std::string_view kind, const std::string& id);
    void CheckPoint(Ref<SceneConfig> scene, const std::string& id);
    void CheckAddress(const std::string& path, Ref<SceneConfig> fallbackScene);
    void CheckCondition(const ConditionalHandler& handler);
    void CheckConditions(const ConditionalHandlerPair& list);
    void CheckListed(Ref<ConditionalConfig> record);
    void CheckText(const std::string& key);
    void CheckTalk(const std::string& id);
    void CheckNames(std::string_view kind, const std::vector<std::string>& names, const std::set<std::string>& known);

    void Enter(const Asset& record, std::string part = {});
    // Returns nothing, so a check can end early with "return Refuse(...)". In step 2 of a mission
    // named Harbor, m_Part is ", step 2" and the message begins with "Harbor, step 2: ".
    template <class... Args>
    void Refuse(std::string_view pattern, const Args&... arguments) {
        m_Validation.ErrorAt(m_Record->Source(), "{}{}: {}", m_Record->Name(), m_Part, Format(pattern, arguments...));
    }

    const ContentCollection& m_Content;
    Validation& m_Validation;
    std::set<Ref<ConditionalConfig>> m_Listed; // what conditions can ask about
    std::set<std::string> m_Packages;
    std::set<std::string> m_CarParts;
    std::set<std::string> m_Actors;
    std::set<std::string> m_TextKeys;
    std::map<std::string, std::string, std::less<>> m_TextData; // of the lines of talks
    // Filled by CheckId, and by CheckScene for configurations already checked.
    std::set<std::pair<std::string, std::string>> m_SeenIds;    // kind and id
    // Not owned. It starts at the content, so that it is never null, and Enter moves it to a
    // record that must stay alive while it is checked.
    const Asset* m_Record;                                      // being checked
    std::string m_Part;
};

} // namespace game
