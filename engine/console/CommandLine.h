// One typed or scripted line, split into words, as the command that it names sees it.
#pragma once

#include <functional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A command fails by throwing; this or any other exception does.
class CommandError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class CommandLine {
public:
    // Words are parted by blanks; double quotes keep blanks and "#" in a word, else "#" begins a comment.
    static std::vector<std::string> Split(std::string_view text);

    // The first word is the command's name.
    explicit CommandLine(std::vector<std::string> words) : m_Words(std::move(words)) {}

    const std::string& Name() const { return m_Words.front(); }

    // Arguments count from 0. One that is missing or not of the kind fails the command.
    size_t Count() const { return m_Words.size() - 1; }
    const std::string& Text(size_t index) const;
    float Number(size_t index) const;
    int Integer(size_t index) const;
    bool Truth(size_t index) const; // 1 or true, 0 or false
    std::span<const std::string> From(size_t index) const;
    // The arguments from `first` up to, not including, `end`, with a blank between each two.
    std::string Joined(size_t first, size_t end = std::string::npos) const;

    // The command is not over until `isDone`, asked at once and then at the end of every frame, says so: a drive waits
    // for it. It may throw to fail. Like the next, it must not hold on to this line.
    void HoldUntil(std::function<bool()> isDone) { m_IsDone = std::move(isDone); }

    // The command is over, but `goesOn` is called at once and then at the end of every frame,
    // until it returns false, the same command is given again, or the game ends. It may throw to fail.
    void KeepRunning(std::function<bool()> goesOn) { m_GoesOn = std::move(goesOn); }

private:
    friend class Console;

    std::vector<std::string> m_Words;
    std::function<bool()> m_IsDone;
    std::function<bool()> m_GoesOn;
};

} // namespace engine
