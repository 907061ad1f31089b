// The languages that a device can report and a translation table can hold.
#pragma once

#include "engine/core/Describe.h"

namespace game {

// Names the languages by fixed numbers that the translation code converts to and from text codes.
// The numbers are written out and have gaps, so adding a language doesn't shift the others.
// Chinese without a script is a value apart from the simplified and traditional ones.
enum class Language {
    Arabic = 1,
    Bulgarian = 4,
    Chinese = 6,
    Czech = 7,
    Danish = 8,
    Dutch = 9,
    English = 10,
    Finnish = 13,
    French = 14,
    German = 15,
    Greek = 16,
    Hungarian = 18,
    Indonesian = 20,
    Italian = 21,
    Japanese = 22,
    Korean = 23,
    Norwegian = 26,
    Polish = 27,
    Portuguese = 28,
    Romanian = 29,
    Russian = 30,
    Spanish = 34,
    Swedish = 35,
    Thai = 36,
    Turkish = 37,
    Ukrainian = 38,
    Vietnamese = 39,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Hindi = 42,
    Unknown = 43
};
// Lists every enumerator again, so a new language has to be added here as well.
DESCRIBE_ENUM(Language, Arabic, Bulgarian, Chinese, Czech, Danish, Dutch, English, Finnish, French, German, Greek,
              Hungarian, Indonesian, Italian, Japanese, Korean, Norwegian, Polish, Portuguese, Romanian, Russian,
              Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Hindi,
              Unknown)

} // namespace game
