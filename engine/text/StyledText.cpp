#include "engine/text/StyledText.h"

#include "engine/text/Strings.h"

namespace Internal {

namespace {

/// Players and servers send anything. All that ends a line becomes a line feed, and other control characters but tabs
/// become spaces.
std::string Cleaned(const String& text) {
    std::u16string units = ToUtf16(text);
    for (char16_t& unit : units) {
        if (unit == u'\u0085' || unit == u'\u2028' || unit == u'\u2029') unit = u'\n';
        const bool isControl = unit < u' ' || (unit >= 0x7F && unit < 0xA0);
        if (isControl && unit != u'\n' && unit != u'\r' && unit != u'\t') unit = u' ';
    }
    return ToUtf8(units);
}

/// Each kind of tag has its own stack, so that tags which close in the wrong order still do what was meant.
class MarkupReader {
public:
    explicit MarkupReader(float size) : _size(size) {}

    StyledText Read(std::string_view markup) {
        while (!markup.empty()) {
            const size_t close = markup.starts_with('<') ? markup.find_first_of("<>", 1) : markup.npos;
            TextSpan before = CurrentSpan();
            if (close != markup.npos && markup[close] == '>' && TakeTag(markup.substr(1, close - 1))) {
                if (before.end > (_result.spans.empty() ? 0 : _result.spans.back().end))
                    _result.spans.push_back(std::move(before));
                markup.remove_prefix(close + 1);
            } else {
                const std::string_view literal = markup.substr(0, markup.find('<', 1));
                _result.text += literal;
                markup.remove_prefix(literal.size());
            }
        }
        _result.spans.push_back(CurrentSpan());
        return std::move(_result);
    }

private:
    TextSpan CurrentSpan() const {
        return {.end = static_cast<int>(_result.text.size()),
                .color = _colors.empty() ? std::nullopt : std::optional(_colors.back()),
                .size = _sizes.empty() ? _size : _sizes.back(),
                .bold = !_bolds.empty(),
                .italic = !_italics.empty(),
                .style = _styles.empty() ? nullptr : _styles.back()};
    }

    bool TakeTag(std::string_view tag) {
        if (tag == "/color") return Close(_colors);
        if (tag == "/size") return Close(_sizes);
        if (tag == "/material") return Close(_styles);
        if (tag == "/b") return Close(_bolds);
        if (tag == "/i") return Close(_italics);
        if (tag == "b") return Open(_bolds, {true});
        if (tag == "i") return Open(_italics, {true});

        const size_t equals = tag.find('=');
        if (equals == tag.npos) return false;
        const std::string_view name = tag.substr(0, equals);
        const String value = tag.substr(equals + 1);
        if (name == "color") return Open(_colors, Color::Parse(value));
        if (name == "size") return Open(_sizes, ReadSize(value));
        return name == "material" && !value.IsEmpty() && Open(_styles, {value});
    }

    std::optional<float> ReadSize(const String& value) const {
        const std::optional<float> number = Strings::ParseFloat(value);
        if (!number) return std::nullopt;
        const bool relative = value.Str().starts_with('+') || value.Str().starts_with('-');
        return std::clamp(*number + (relative ? _size : 0), StyledText::SmallestSize, StyledText::LargestSize);
    }

    template <class T>
    static bool Open(std::vector<T>& stack, std::optional<T> value) {
        if (value) stack.push_back(*value);
        return value.has_value();
    }

    static bool Close(auto& stack) {
        if (!stack.empty()) stack.pop_back();
        return true;
    }

    float _size;
    StyledText _result;
    std::vector<Color> _colors;
    std::vector<float> _sizes;
    std::vector<String> _styles;
    std::vector<bool> _bolds;
    std::vector<bool> _italics;
};

} // namespace

StyledText StyledText::Plain(const String& text, float size) {
    StyledText plain{Cleaned(text)};
    plain.spans.push_back({.end = static_cast<int>(plain.text.size()), .size = size});
    return plain;
}

StyledText StyledText::FromMarkup(const String& markup, float size) {
    return MarkupReader(size).Read(Cleaned(markup));
}

int StyledText::SpanAt(int offset) const {
    return std::ranges::upper_bound(spans.begin(), spans.end() - 1, offset, {}, &TextSpan::end) - spans.begin();
}

StyledText StyledText::CutAt(int offset) const {
    StyledText cut{text.substr(0, offset)};
    cut.text.erase(cut.text.find_last_not_of(" \t\r\n") + 1);
    cut.spans.assign(spans.begin(), spans.begin() + SpanAt(static_cast<int>(cut.text.size()) - 1) + 1);
    cut.text += "…";
    cut.spans.back().end = static_cast<int>(cut.text.size());
    return cut;
}

} // namespace Internal
