// Every file in content/drives is a test: ./check 'Drives/*boot'
#include "tests/support/ColdVariants.h"
#include "tests/support/TestDrive.h"

#include <gtest/gtest.h>

namespace test {
namespace {

class ShippedDrive : public testing::TestWithParam<engine::Path> {};

TEST_P(ShippedDrive, Plays) {
    // Made before the drive, and asked what it found only after the drive has played.
    const ColdVariants cold;
    TestDrive drive;
    EXPECT_EQ(drive.Play(engine::DriveFile::Read(GetParam())), 0) << drive.errors;
    // ADD_FAILURE doesn't end the test, so one run names every variant found.
    for (const std::string& variant : cold.Found())
        ADD_FAILURE() << "This would compile in play; list it in content/data/ShaderWarmup.json: " << variant;
}

std::string NameOf(const testing::TestParamInfo<engine::Path>& file) {
    std::string name = file.param.stem();
    // gtest takes only letters, digits and underscores here, so "cold-boot" becomes "cold_boot".
    // Two files whose names differ only in such marks would clash.
    std::ranges::replace_if(name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name;
}

INSTANTIATE_TEST_SUITE_P(Drives, ShippedDrive, testing::ValuesIn(TestDrive::ShippedFiles()), NameOf);

} // namespace
} // namespace test
