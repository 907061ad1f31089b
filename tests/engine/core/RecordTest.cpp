/*
 * Writes a described struct to JSON and reads it back, checking the exact text, the defaults and
 * the input that is refused. Members listed as FIELD take part, while the one listed as STATE is
 * neither written nor read.
 */
#include "engine/core/Describe.h"
#include "engine/maths/Maths.h"

#include <gmock/gmock.h>

namespace engine {

namespace {

enum class Mood { Calm, Wild };
DESCRIBE_ENUM(Mood, Calm, Wild)
static_assert(CountMembers(Mood()) == 2);

// Has to stay an aggregate: the tests fill it by position and by member name.
struct Diary {
    DESCRIBED(Diary)
    std::string title = "untitled";
    int64_t ticks = 0;
    float weight = 0;
    Mood mood = Mood::Calm;
    Vec3 place;
    std::vector<int> pages;
    int reads = 0;
};

DESCRIBE(Diary) {
    FIELD(title);
    FIELD(ticks);
    FIELD(weight);
    FIELD(mood);
    FIELD(place);
    FIELD(pages);
    STATE(reads);
}

} // namespace

TEST(Record, IsWrittenCompactlyAndReadsBackEqual) {
    const std::string text =
        WriteRecord(Diary{"a\"\n", 638'000'000'000'000'001, 0.1f, Mood::Wild, {1, 2, 0.5f}, {4, 5}, 9});
    EXPECT_EQ(text, R"({"title":"a\"\n","ticks":638000000000000001,"weight":0.1,"mood":1,)"
                    R"("place":{"x":1,"y":2,"z":0.5},"pages":[4,5]})");
    EXPECT_EQ(WriteRecord(*ReadRecord<Diary>(text)), text);
    EXPECT_TRUE(std::isnan(ReadRecord<Diary>(WriteRecord(Diary{.weight = NAN}))->weight));
}

TEST(Record, KeepsDefaultsIgnoresStrangersAndRefusesDamage) {
    const Diary diary = *ReadRecord<Diary>(R"({"mood": "Wild", "reads": 3, "other": [1]})");
    EXPECT_EQ(diary.title, "untitled");
    EXPECT_EQ(diary.mood, Mood::Wild);
    EXPECT_EQ(diary.reads, 0);

    // An empty text is no record rather than a damaged one, so it doesn't throw.
    EXPECT_FALSE(ReadRecord<Diary>(""));
    for (std::string text : {R"({"title": "cut)", R"({"ticks": "soon"})", R"({"pages": [1e12]})", "[]"})
        EXPECT_THROW(ReadRecord<Diary>(text), JsonError) << text;
    // Nesting this deep must end in an error, not in an exhausted stack.
    EXPECT_THROW(ReadRecord<Diary>(std::string(100'000, '[')), JsonError);
}

} // namespace engine
