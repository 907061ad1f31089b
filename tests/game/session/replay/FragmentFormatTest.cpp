/*
 * Checks the byte layout of replay fragments in both directions. Bytes put together by hand go to
 * disk, come back through the reader as frames and, for format version 3, go out again through the
 * writer, whose file must match byte for byte. The other tests give the reader older layouts, and
 * damaged files that must end in an exception instead of a frame.
 */
#include "game/session/replay/format/FragmentReader.h"
#include "game/session/replay/format/FragmentWriter.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace test {
namespace {

using namespace game;
using namespace game::Autoplay;

// "01 3F" as two bytes.
std::string Hex(std::string_view text) {
    std::string bytes;
    for (const std::string_view pair : SplitWords(text))
        bytes += char(std::stoi(std::string(pair), nullptr, 16));
    return bytes;
}

const std::string k_Zero = Hex("00 00 00 00"), k_Half = Hex("00 00 00 3F"), k_One = Hex("00 00 80 3F"),
                  k_Two = Hex("00 00 00 40");
// A pose is seven floats: the position (1, 2, 0.5), then the rotation with x, y and z at zero and
// w last at 1.
const std::string k_Still = k_Zero + k_Zero + k_Zero, k_Pose = k_One + k_Two + k_Half + k_Still + k_One;

struct FragmentFormat : testing::Test {
    std::vector<ReplayFrame> Read(const std::string& header, const std::string& frames) {
        // The header's length takes four bytes, lowest first. Only the lowest is filled in here,
        // so a header must stay below 256 bytes.
        WriteFile(file, char(header.size()) + Hex("00 00 00") + header + frames);
        FragmentReader reader(file);
        std::vector<ReplayFrame> all;
        while (const auto frame = reader.TryReadFrame())
            all.push_back(*frame);
        return all;
    }
    static std::string Header(int version) {
        return Format(R"({{"meta":{{"formatVersion":{},"fixedDeltaTime":0.02}}}})", version);
    }

    TemporaryFolder folder;
    Path file = folder.path / "001_Test.sav";
};

TEST_F(FragmentFormat, TheWriterMakesTheBytesThatTheReaderReads) {
    // A frame starts with its kind (01 for input, 00 for physics), a four-byte number and the
    // time. The event count comes after the kind's own data: 00 in the dialogue frame, 02 in the
    // truck's, 01 in the closing one.
    const std::string bytes =
        Hex("01 07 00 00 00") + k_Half + Hex("05 04 01 00") +                                       // dialogue
        Hex("01 08 00 00 00") + k_Half + Hex("01 01") + k_One + k_Half + Hex("22 00") +             // driving
        Hex("01 09 00 00 00") + k_Half + Hex("02 01") + k_One + k_Zero + k_Zero + k_Two + k_Still + // packing
        k_Half + k_Zero + k_Zero + Hex("80 00") + Hex("01 0A 00 00 00") + k_Half + Hex("03 01") + k_Zero + k_One +
        Hex("01 00") +                                                                      // garage
        Hex("01 0B 00 00 00") + k_Half + Hex("04 02") + k_Two + k_Zero + Hex("02 00") +     // menu
        Hex("00 0C 00 00 00") + k_One + k_Pose + k_Two + k_Zero + k_Zero + k_Still +        // the truck,
        Hex("01 00 05 00") + k_Pose + k_Still + k_Still + Hex("FE FF 03") +                 // a package,
        Hex("02 00 06 00 02 00 C3 A4 00 00 09 00 00 00") + k_Pose + Hex("64 00 01 05 00") + // two events
        Hex("01 0D 00 00 00") + k_Two + Hex("06 01 01 02 01 02 02");                        // closing
    const std::vector<ReplayFrame> frames = Read(Header(3), bytes);
    ASSERT_EQ(frames.size(), 7u);
    EXPECT_EQ(frames[0].Input.Map, InputMapId::Dialogue);
    EXPECT_EQ(frames[0].Time, 0.5f);
    EXPECT_EQ(frames[1].Input.Steering, 0.5f);
    EXPECT_EQ(frames[2].Input.Navigate, Vec2(0, 2));
    EXPECT_EQ(frames[2].Input.Rotate3D, Vec3(0.5f, 0, 0));
    EXPECT_EQ(frames[3].Input.CameraLookAround, Vec2(0, 1));
    EXPECT_EQ(frames[4].Input.MenuNav, Vec2(2, 0));
    EXPECT_EQ(frames[5].CarPosition, Vec3(1, 2, 0.5f));
    EXPECT_EQ(frames[5].CarRotation.w, 1);
    EXPECT_EQ(frames[5].CarVelocity.x, 2);
    EXPECT_EQ(frames[5].Packages.at(0).Hp, -2);
    EXPECT_EQ(frames[5].Events.at(0).PackageId, "ä");
    EXPECT_EQ(frames[5].Events.at(0).CounterId, 9);
    EXPECT_EQ(frames[5].Events.at(1).KeyIndex, 5);
    // The button bytes 01 02 make 0x0201, lowest byte first, which sets bits 0 and 9. Bit 9 would
    // not fit into the single byte of the older versions.
    EXPECT_TRUE(frames[6].Input.Bit(9));
    EXPECT_EQ(frames[6].Events.at(0).EndReason, SceneEndReason::ToMenu);

    FragmentWriter writer(file, {{3, "1.0", "b", 0.5f}, {{"k", "v"}}, {{0, "PKG", "M", 1}}});
    for (const ReplayFrame& frame : frames)
        writer.WriteFrame(frame);
    writer.Close();
    const std::string header =
        R"({"meta":{"formatVersion":3,"gameVersion":"1.0","buildGuid":"b","fixedDeltaTime":0.5},)"
        R"("prefs":[{"key":"k","value":"v"}],)"
        R"("packagesDict":[{"i":0,"packageId":"PKG","source":"M","counterId":1}]})";
    EXPECT_EQ(ReadFile(file), char(header.size()) + Hex("00 00 00") + header + bytes);
}

TEST_F(FragmentFormat, OlderVersionsHaveNarrowButtonsAndEstimatedTimes) {
    const auto second = Read(Header(2), Hex("01 00 00 00 00") + k_Two + Hex("06 01 81 01 09"));
    EXPECT_EQ(second.at(0).Input.Buttons, 0x81);
    EXPECT_EQ(second.at(0).Time, 2);
    EXPECT_EQ(second.at(0).Events.size(), 1u); // of an unknown kind

    // Version 1 has no time in its frames. Input frames advance by the header's 0.02 s to 20, 40
    // and 60 ms, the physics frame between the last two gets the 50 halfway, and the one after the
    // last input gets 80.
    const std::string input = Hex("01 00 00 00 00 06 01 01 00");
    const std::string physics = Hex("07 00 00 00 00") + k_Pose + k_Still + k_Still + Hex("00 00 00");
    std::vector<int> times;
    for (const ReplayFrame& frame : Read(Header(1), input + input + physics + input + physics))
        times.push_back(RoundToInt(frame.Time * 1000));
    EXPECT_THAT(times, testing::ElementsAre(20, 40, 50, 60, 80));
    // A header without version and step is read as the oldest layout, with 1/60 s for a frame.
    EXPECT_NEAR(Read("{}", input).at(0).Time, 1.0f / 60, 1e-6f);
}

TEST_F(FragmentFormat, ADamagedFrameIsNeverHandedOut) {
    const std::string head = Hex("01 00 00 00 00"), rest = Hex("00 00 00");
    // The first frame breaks off after its time. The other two go on and differ only in the time,
    // which must be reason enough to refuse them.
    for (const std::string& frame : {head + k_One, head + Hex("00 00 C0 7F") + rest, head + Hex("00 10 61 45") + rest})
        EXPECT_THROW(Read(Header(3), frame), std::runtime_error);
    EXPECT_THROW(Read("{", ""), std::runtime_error);
    WriteFile(file, Hex("FF FF FF FF 7B"));
    // The length claims far more than the one byte that follows, and the constructor itself must
    // refuse it. The braces are needed: with parentheses the statement would declare a variable
    // named file.
    EXPECT_THROW(FragmentReader{file}, std::runtime_error);
}

} // namespace
} // namespace test
