// Finds draws that the shader warm-up has not prepared, in all runs that begin while it lives. It looks at a few
// frames of every second, and not between a change of the quality class and the next scene load.
#pragma once

#include <set>
#include <string>

namespace test {

class ColdVariants {
public:
    ColdVariants();
    ~ColdVariants();

    // Each names what content/data/ShaderWarmup.json lacks.
    const std::set<std::string>& Found() const;
};

} // namespace test
