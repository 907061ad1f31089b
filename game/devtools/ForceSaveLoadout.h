// Reads the text in which developers note, for a mission, the truck that it should be tried with:
//
//   [MISSION_02-003]
//   part ENG_Hill             as many as needed
//   skill1 SKL_Winch          also skill2 and skill3
//   scrap 10
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class CarPart;

class ForceSaveLoadout {
public:
    struct Section {
        std::string MissionId;
        std::vector<std::string> Parts;
        std::string Skill1, Skill2, Skill3;
        int Scrap = 0;
    };

    static ForceSaveLoadout Parse(std::string_view text); // goes on after a mistake
    const Section* GetSection(std::string_view missionId) const;
    // By its name, or loosely by that or its display name. Null if there is none.
    static const CarPart* ResolveCarPart(std::span<const CarPart> carParts, std::string_view token);

    std::vector<Section> Sections;
    std::vector<std::string> Errors;

private:
    Section* ReadHeader(std::string_view line, int number);
    void ReadEntry(Section& section, std::string_view line, int number);
};

} // namespace game
