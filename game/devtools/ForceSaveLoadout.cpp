/*
 * Turns text into sections, one per mission id, and looks up sections and car parts. Parse goes
 * through the lines once: a header picks the section that the entries below it are written to.
 * Mistakes are collected with their line numbers while reading goes on, so a result can hold both
 * sections and errors. Part names are kept as written, and are matched with real parts only when
 * ResolveCarPart is called.
 */
#include "game/devtools/ForceSaveLoadout.h"

#include "game/truck/parts/CarPart.h"

namespace game {

namespace {

// "ENG_Hill 2" becomes "enghill2". Bytes from 0x80 up are kept, so that letters outside ASCII
// still count in a comparison.
std::string Normalize(std::string_view value) {
    std::string kept = ToLower(value);
    std::erase_if(kept, [](unsigned char letter) { return letter < 0x80 && !std::isalnum(letter); });
    return kept;
}

std::string_view StripPrefix(std::string_view value, std::string_view prefix) {
    return EqualsIgnoringCase(value.substr(0, prefix.size()), prefix) ? value.substr(prefix.size()) : value;
}

} // namespace

ForceSaveLoadout ForceSaveLoadout::Parse(std::string_view text) {
    ForceSaveLoadout loadout;
    // Null before the first header and again after a bad one, so that entries below a bad header
    // are reported and not added to the section above. It points into a vector that may move as it
    // grows, which is why each header must replace it.
    Section* section = nullptr;
    int number = 0;
    for (const std::string_view raw : Split(text, "\n")) {
        ++number;
        const std::string_view line = Trim(raw);
        if (line.empty() || line.starts_with('#') || line.starts_with("//"))
            continue;
        if (line.starts_with('['))
            section = loadout.ReadHeader(line, number);
        else if (section)
            loadout.ReadEntry(*section, line, number);
        else
            loadout.Errors.push_back(Format("Line {0}: entry '{1}' is outside of any section.", number, line));
    }
    return loadout;
}

// Gives the section to fill, or null if the header is no use. An id seen before gives its earlier
// section, so the entries are merged.
ForceSaveLoadout::Section* ForceSaveLoadout::ReadHeader(std::string_view line, int number) {
    if (!line.ends_with(']')) {
        Errors.push_back(Format("Line {0}: malformed section header '{1}'.", number, line));
        return nullptr;
    }
    // The line starts with one bracket and ends with the other, so it has at least two characters
    // and the length can't go below zero.
    const std::string id(Trim(line.substr(1, line.size() - 2)));
    if (id.empty()) {
        Errors.push_back(Format("Line {0}: empty section header.", number));
        return nullptr;
    }
    const auto earlier = std::ranges::find(Sections, id, &Section::MissionId);
    if (earlier == Sections.end())
        return &Sections.emplace_back(Section{id});
    Errors.push_back(Format("Line {0}: duplicated section '{1}', entries were merged.", number, id));
    return &*earlier;
}

// Parts and scrap add up over several lines, while a later skill replaces the earlier one. Scrap
// of 10 and then 5 makes 15; an amount that is negative, unreadable or would take the sum past the
// largest int is reported and left out.
void ForceSaveLoadout::ReadEntry(Section& section, std::string_view line, int number) {
    // Without a space the whole line is the key and the value is empty.
    const std::string_view written = line.substr(0, line.find(' ')), value = Trim(line.substr(written.size()));
    const std::string key = ToLower(written);
    if (value.empty())
        Errors.push_back(Format("Line {0}: entry '{1}' has no value.", number, line));
    else if (key == "part")
        section.Parts.emplace_back(value);
    else if (key == "skill1")
        section.Skill1 = value;
    else if (key == "skill2")
        section.Skill2 = value;
    else if (key == "skill3")
        section.Skill3 = value;
    else if (key != "scrap")
        Errors.push_back(Format("Line {0}: unknown key '{1}'.", number, written));
    else if (const int64_t amount = ParseInteger(value).value_or(-1);
             amount >= 0 && amount <= std::numeric_limits<int>::max() - section.Scrap)
        section.Scrap += int(amount);
    else
        Errors.push_back(Format("Line {0}: invalid scrap amount '{1}'.", number, value));
}

const ForceSaveLoadout::Section* ForceSaveLoadout::GetSection(std::string_view missionId) const {
    const auto found = std::ranges::find(Sections, missionId, &Section::MissionId);
    return found == Sections.end() ? nullptr : &*found;
}

// Exact names are tried on all parts first, so that a loose match early in the list can't win over
// an exact one further on. The result points into the caller's span.
const CarPart* ForceSaveLoadout::ResolveCarPart(std::span<const CarPart> carParts, std::string_view token) {
    for (const CarPart& part : carParts)
        if (part.Setting() && EqualsIgnoringCase(part.Name(), token))
            return &part;
    // A token of mere punctuation comes out empty and must match nothing, or it would fit a name
    // that is empty once its prefix is gone.
    const std::string wanted = Normalize(token);
    for (const CarPart& part : carParts) {
        if (!part.Setting() || wanted.empty())
            continue;
        const std::string_view name = part.Name(), shown = part.VisualName();
        for (const auto form : {name, StripPrefix(name, "CC_"), shown, StripPrefix(shown, "GARAGE_PART_SKILL_")})
            if (Normalize(form) == wanted)
                return &part;
    }
    return nullptr;
}

} // namespace game
