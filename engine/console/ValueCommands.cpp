// The commands that look at the running game and call into it.
#include "engine/console/Console.h"
#include "engine/console/ValuePath.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

#include <compare>

namespace engine {
namespace {

// Strings lose their quotes, so they can be compared with a word as it was typed.
std::string Shown(const Json& value) {
    return value.IsString() ? value.AsString() : value.Dump();
}

// "VALUE OP NUMBER-OR-TEXT", from the first `count` arguments of a line.
class Condition {
public:
    // `count` ends the wanted text, which may have several words. In "wait Hero.Name == Big Bob
    // within 5" it is 4, so the text is "Big Bob".
    Condition(const CommandLine& line, size_t count)
        : m_Path(line.Text(0)), m_Operator(line.Text(1)), m_Wanted(line.Joined(2, count)) {
        Satisfies(std::partial_ordering::equivalent); // a wrong operator fails at once
    }

    // A value that is absent makes any condition false, "!=" as well, and the reason is kept for
    // the message. Other errors pass through and end the command.
    bool Holds() {
        try {
            const Json value = m_Path.Read();
            m_Found = "It is " + Shown(value);
            return Satisfies(Compare(value));
        } catch (const ValueAbsent& absent) {
            m_Found = absent.what();
            return false;
        }
    }

    // What `Holds` saw last.
    const std::string& Found() const { return m_Found; }

private:
    // The first case that fits both sides decides. An enum is compared by number if a whole number
    // is wanted, and otherwise by name further down; a bool takes 0 and 1 as well as its text.
    std::partial_ordering Compare(const Json& value) const {
        const std::optional<int64_t> whole = ParseInteger(m_Wanted);
        const std::optional<double> number = ParseNumber(m_Wanted);
        if (whole && m_Path.EnumNumber())
            return *m_Path.EnumNumber() <=> *whole;
        if (whole && value.IsBool())
            return int64_t(value.AsBool()) <=> *whole;
        if (whole && value.GetShape() == Json::Shape::Integer)
            return value.AsInteger() <=> *whole;
        // Both sides are floats here: a field of 0.1f is not equal to the double 0.1, so "== 0.1"
        // would fail without the narrowing.
        if (number && value.GetShape() == Json::Shape::Float)
            return value.AsFloat() <=> float(*number);
        if (number && value.IsNumber())
            return value.AsNumber() <=> *number;

        const bool isEquality = m_Operator == "==" || m_Operator == "!=";
        // Ordering against nothing counts as absent, so `wait` goes on until there is a value
        // instead of failing.
        if (!isEquality && Shown(value) == "none")
            throw ValueAbsent("It is none");
        // Texts have no order here, and a number is not compared with a word. "none" is the
        // exception: 5 and "none" are compared as texts, so "!= none" holds for a number.
        if (!isEquality || (value.IsNumber() && m_Wanted != "none"))
            throw CommandError(Format("{} and {} cannot be compared with {}", Shown(value), m_Wanted, m_Operator));
        return Shown(value) <=> m_Wanted;
    }

    bool Satisfies(std::partial_ordering order) const {
        // An unordered result, as from a NaN, makes all of these false but "!=".
        const std::pair<std::string_view, bool> answers[] = {{"==", order == 0}, {"!=", order != 0},
                                                             {"<", order < 0},   {"<=", order <= 0},
                                                             {">", order > 0},   {">=", order >= 0}};
        for (const auto& [name, answer] : answers)
            if (name == m_Operator)
                return answer;
        throw CommandError(Format("\"{}\" is not one of == != < <= > >=", m_Operator));
    }

    ValuePath m_Path;
    std::string m_Operator;
    std::string m_Wanted;
    std::string m_Found;
};

} // namespace

CONSOLE_COMMAND("print", "VALUE...", "Writes values to the log.") {
    // The values are read before anything is logged, so if one fails, none is written.
    std::vector<std::string> values;
    for (const std::string& path : line.From(0))
        values.push_back(Format("{} = {}", path, Shown(ValuePath(path).Read())));
    Log::Info("[{:F2} s] {}", Clock::UnscaledTime(), Join(values, ", "));
}

CONSOLE_COMMAND("expect", "VALUE OP NUMBER-OR-TEXT...", "Fails unless that is so now.") {
    if (Condition condition(line, line.Count()); !condition.Holds())
        throw CommandError(condition.Found());
}

CONSOLE_COMMAND("wait", "VALUE OP NUMBER-OR-TEXT... WITHIN SECONDS", "Waits until that is so, or fails in the end.") {
    // The command takes at least five words, which is checked before it runs, so this cannot go
    // below zero.
    const size_t within = line.Count() - 2;
    if (!EqualsIgnoringCase(line.Text(within), "within"))
        throw CommandError("It must end in WITHIN SECONDS");
    // Unscaled time, so the wait also ends while the game's time is slowed or stopped.
    const double end = Clock::ExactUnscaledTime() + line.Number(within + 1);
    line.HoldUntil([condition = Condition(line, within), end]() mutable {
        // Looked at before the clock, so a condition that comes true in the last frame still
        // counts.
        if (condition.Holds())
            return true;
        if (Clock::HasCome(end, Clock::ExactUnscaledTime()))
            throw CommandError("The time is up. " + condition.Found());
        return false;
    });
}

CONSOLE_COMMAND("when", "VALUE OP NUMBER-OR-TEXT THEN COMMAND...", "Gives the command only if that is so now.") {
    // The wanted value is a single word here, so the condition is words 0 to 2 and the command
    // begins at 4.
    if (!EqualsIgnoringCase(line.Text(3), "then"))
        throw CommandError("Its fourth word must be THEN");
    const std::span<const std::string> words = line.From(4);
    // A condition that does not hold is no failure; the command is just not given.
    if (Condition(line, 3).Holds())
        Console::Run(CommandLine({words.begin(), words.end()}), line.Joined(4));
}

CONSOLE_COMMAND("logs", "TEXT COMMAND...", "Gives the command, and fails unless that at once logs the text.") {
    bool wasLogged = false;
    {
        // Lives for this block only, so what the command logs in later frames does not count. `|=`
        // keeps an earlier match when further lines follow.
        const LogListener listener([&](LogLevel, std::string_view text) { wasLogged |= Contains(text, line.Text(0)); });
        const std::span<const std::string> words = line.From(1);
        Console::Run(CommandLine({words.begin(), words.end()}), line.Joined(1));
    }
    if (!wasLogged)
        throw CommandError("It has not logged that");
}

CONSOLE_COMMAND("call", "TYPE.OPERATION [ARGUMENTS...]",
                "Calls an operation, reached like a VALUE. Enums, assets and objects by name; vectors as [1,2,3].") {
    // An operation without a result gives null, and then nothing is logged.
    if (const Json result = ValuePath(line.Text(0)).Call(line.From(1)); !result.IsNull())
        Log::Info("{} returned {}", line.Text(0), Shown(result));
}

} // namespace engine
