#include "game/content/patch/SemVersion.h"

#include "engine/text/Strings.h"

namespace {

bool ConsistsOf(const String& text, std::string_view others) {
    const auto isAllowed = [&](char c) { return (c >= '0' && c <= '9') || others.find(c) != others.npos; };
    return !text.IsEmpty() && std::ranges::all_of(text.Str(), isAllowed);
}

std::optional<int> ReadNumber(const String& text) {
    return ConsistsOf(text, "") ? Strings::ParseInt(text) : std::nullopt;
}

/// Cuts what follows the first `mark` off the text; none if there is no mark.
String CutOff(std::string& text, char mark) {
    const size_t at = text.find(mark);
    if (at == text.npos) return nullptr;
    const String tail = text.substr(at + 1);
    text.resize(at);
    return tail;
}

bool IsLabelOrNone(const String& label) {
    return label.IsNone() || ConsistsOf(label, "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ-.");
}

std::strong_ordering CompareLabels(const String& left, const String& right) {
    if (left.IsEmpty() || right.IsEmpty()) return left.IsEmpty() <=> right.IsEmpty();

    const List<String> lefts = Strings::Split(left, "."), rights = Strings::Split(right, ".");
    return std::lexicographical_compare_three_way(
        lefts.begin(), lefts.end(), rights.begin(), rights.end(), [](const String& a, const String& b) {
            const std::optional<int> aNumber = ReadNumber(a), bNumber = ReadNumber(b);
            return aNumber && bNumber ? *aNumber <=> *bNumber : a <=> b;
        });
}

} // namespace

Ref<SemVersion> SemVersion::Parse(const String& text) {
    const auto version = New<SemVersion>();
    std::string rest = text;
    version->Build = CutOff(rest, '+');
    version->Prerelease = CutOff(rest, '-');
    if (!IsLabelOrNone(version->Build) || !IsLabelOrNone(version->Prerelease)) return nullptr;

    int* const numbers[] = {&version->Major, &version->Minor, &version->Patch};
    const List<String> pieces = Strings::Split(rest, ".");
    if (pieces.Count() > std::ssize(numbers)) return nullptr;
    for (int index = 0; index < pieces.Count(); ++index) {
        const std::optional<int> number = ReadNumber(pieces[index]);
        if (!number) return nullptr;
        *numbers[index] = *number;
    }
    return version;
}

int SemVersion::Compare(const Ref<SemVersion>& left, const Ref<SemVersion>& right) {
    if (!left || !right) return int(bool(left)) - int(bool(right));

    auto order = std::tie(left->Major, left->Minor, left->Patch) <=> std::tie(right->Major, right->Minor, right->Patch);
    if (order == 0) order = CompareLabels(left->Prerelease, right->Prerelease);
    if (order == 0) order = CompareLabels(left->Build, right->Build);
    return (order > 0) - (order < 0);
}
