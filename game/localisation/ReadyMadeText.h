// For a message that code puts together out of several translations. Such a text is drawn from the left, so in a
// language that runs the other way its pieces have to stand in the reverse order.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

class ReadyMadeText {
public:
    // Without a translation service, the key.
    static std::string Piece(std::string_view textId);
    // The pieces are given in the order in which they are read.
    static std::string Line(std::vector<std::string> pieces);
};

} // namespace game
