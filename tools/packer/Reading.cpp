/*
 * Reads hand-written JSON and turns whatever does not fit into messages for its writer.
 * ParseSource reports a damaged text to the job and carries on with an empty object. The other
 * readers throw a FormatError that shows the value and what was expected, while Unknown only
 * builds the error and leaves the throwing to its caller.
 */
#include "tools/packer/Reading.h"

#include <boost/json/serialize.hpp>
#include <numeric>

namespace Packer {

namespace {

/// The parser keeps the last of two equal keys without a word. `text` is known to be sound.
void ReportTwinKeys(Job& job, const fs::path& file, std::string_view text) {
    // One set of keys for each object that is open at this point. Arrays need none, because a
    // colon belongs to the innermost object and the last string before it is the key.
    std::vector<std::set<std::string_view>> open;
    std::string_view lastText;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] == '{') open.emplace_back();
        else if (text[at] == '}') open.pop_back();
        else if (text.substr(at, 2) == "//") at = std::min(text.find('\n', at), text.size());
        else if (text.substr(at, 2) == "/*") at = std::min(text.find("*/", at + 2), text.size()) + 1;
        else if (text[at] == '"') {
            const size_t start = at++;
            while (text[at] != '"') at += text[at] == '\\' ? 2 : 1;
            // Keys are compared as they are spelled, quotes included. The scan now stands on the
            // closing quote, so colons and braces inside a string are never looked at.
            lastText = text.substr(start, at + 1 - start);
        } else if (text[at] == ':' && !open.back().insert(lastText).second) {
            job.ReportIn(file, fmt::format("line {}", std::ranges::count(text.substr(0, at), '\n') + 1),
                         fmt::format("{} stands twice in one object", lastText));
        }
    }
}

/// How many letters must be put in, taken out or changed; case does not count.
size_t Distance(std::string_view a, std::string_view b) {
    // After each letter of `a`, row[i] is the distance between the letters so far and the first i
    // of `b`. One row is enough, as `diagonal` keeps the value that was just overwritten.
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (const unsigned char letter : a) {
        size_t diagonal = row[0]++;
        for (size_t i = 1; i < row.size(); ++i) {
            const size_t changed = diagonal + (std::tolower(letter) != std::tolower(uint8_t(b[i - 1])));
            diagonal = std::exchange(row[i], std::min({row[i] + 1, row[i - 1] + 1, changed}));
        }
    }
    return row.back();
}

FormatError Misplaced(const json::value& value, std::string_view expected) {
    return FormatError(fmt::format("{:.40} where {} is expected", json::serialize(value), expected));
}

} // namespace

json::object ParseSource(Job& job, const fs::path& file, std::string_view text) {
    try {
        json::object object = ObjectOf(ParseJsonDocument(text, true));
        // Must come after parsing: it looks for closing quotes and open objects without checking
        // that there are any.
        ReportTwinKeys(job, file, text);
        return object;
    } catch (const FormatError& error) {
        job.ReportIn(file, "", error.what());
        return {};
    }
}

const json::object& ObjectOf(const json::value& value) {
    if (!value.is_object()) throw Misplaced(value, "{ ... }");
    return value.get_object();
}

const json::array& ArrayOf(const json::value& value) {
    if (!value.is_array()) throw Misplaced(value, "[ ... ]");
    return value.get_array();
}

// The span points into `value`, which must outlive it.
std::span<const json::value> OneOrMany(const json::value& value) {
    if (!value.is_array()) return {&value, 1};
    return {value.get_array().data(), value.get_array().size()};
}

std::vector<float> NumbersOf(const json::value& value, size_t fewest, size_t most) {
    std::vector<float> numbers;
    for (const json::value& item : OneOrMany(value)) numbers.push_back(ValueAs<float>(item));
    // A lone number is repeated, so 3 with a fewest of 2 gives 3, 3. An array is not filled up:
    // [3] is refused there.
    if (!value.is_array()) numbers.resize(fewest, numbers[0]);
    if (numbers.size() >= fewest && numbers.size() <= most) return numbers;
    throw Misplaced(value,
                    fmt::format("a list of {}{} numbers", fewest, most > fewest ? fmt::format(" to {}", most) : ""));
}

Insets InsetsOf(const json::value& value) {
    // Two numbers repeat through the remainders below, so [10, 20] becomes 10, 20, 10, 20. Any
    // other array must have four.
    const size_t count = OneOrMany(value).size() == 2 ? 2 : 4;
    const std::vector<float> numbers = NumbersOf(value, count, count);
    return {numbers[0], numbers[1], numbers[2 % count], numbers[3 % count]};
}

FormatError Unknown(std::string_view what, std::string_view name, const std::vector<std::string>& known) {
    const auto distance = [&](const std::string& other) { return Distance(name, other); };
    const auto nearest = std::ranges::min_element(known, {}, distance);
    // The longer the name, the more may differ, up to 3 letters. "widht" is 2 away from "width"
    // and (5 + 1) / 3 = 2, so it is suggested. If nothing is known, there is no nearest to look
    // at.
    const bool isNear = nearest != known.end() && distance(*nearest) <= std::min<size_t>(3, (name.size() + 1) / 3);
    return FormatError(
        fmt::format("there is no {} \"{}\"{}", what, name, isNear ? "; is \"" + *nearest + "\" meant?" : ""));
}

std::vector<std::string> KeysOf(const json::object& object) {
    std::vector<std::string> keys;
    for (const json::key_value_pair& member : object) keys.emplace_back(member.key());
    return keys;
}

} // namespace Packer
