#include "engine/web/PageStyles.h"

#include <pango/pango.h>

#include <algorithm>
#include <map>
#include <utility>

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace Internal {

namespace {

namespace html = litehtml;

constexpr size_t LongestSelector = 100;
constexpr size_t LongestFilledIn = 500; // of the values with variables

/// Nor the marks that hide styles from the oldest browsers.
std::string WithoutComments(const std::string& sheet) {
    const std::string shown = Strings::Replace(Strings::Replace(sheet, "<!--", " "), "-->", " ");
    std::string_view styles = shown;
    std::string bare;
    for (size_t start; (start = styles.find("/*")) != styles.npos;) {
        bare.append(styles.substr(0, start)) += ' ';
        const size_t end = styles.find("*/", start + 2);
        styles.remove_prefix(end == styles.npos ? styles.size() : end + 2);
    }
    return bare.append(styles);
}

/// Puts the page's variables, which stand as attributes of its root, into a value. The library would do so for ever
/// where they name each other.
std::string FillIn(std::string value, const html::element& root) {
    for (size_t start = value.size(); start-- > 0;) {
        if (value.compare(start, 4, "var(") != 0) continue;
        const size_t end = html::find_close_bracket(value, start + 3), comma = std::min(value.find(',', start), end);
        const std::string name = Strings::ToLower(Strings::Trim(value.substr(start + 4, comma - start - 4)));
        const std::string fallback = comma < end ? value.substr(comma + 1, end - comma - 1) : "";
        value.replace(start, end + 1 - start, root.get_attr(name.c_str(), fallback.c_str()));
        if (value.size() > LongestFilledIn) return "";
    }
    return value;
}

/// Of hue, saturation, lightness and perhaps opacity, such as "hsl(210, 60%, 30%)" or "hsla(0, 0%, 0%, .05)".
std::string ToRgb(const std::string& color) {
    float hue = 0, saturation = 0, lightness = 0, opacity = 1;
    char unit = 0;
    std::sscanf(color.c_str(), "%*[^0-9.]%f%*[^0-9.]%f%*[^0-9.]%f%*[^0-9.]%f%c", &hue, &saturation, &lightness,
                &opacity, &unit);
    const float range = saturation * std::min(lightness, 100 - lightness) / 100;
    const auto channel = [&](float turn) {
        const float place = std::fmod(turn + hue / 30, 12.0f);
        return RoundToInt(2.55f * (lightness - range * std::clamp(std::min(place - 3, 9 - place), -1.0f, 1.0f)));
    };
    return fmt::format("rgba({},{},{},{})", channel(0), channel(8), channel(4), unit == '%' ? opacity / 100 : opacity);
}

/// The first colour in a value, as the library can read it. It also stands for a gradient. "transparent" if there is
/// none, and empty if it is of a kind that the library does not know.
std::string FindColor(const std::string& value) {
    std::vector<std::string> words;
    html::split_string(Strings::Replace(Strings::ToLower(value), "gradient(", " "), words, " \t\r\n,)/!", "", "(");
    for (const std::string& word : words) {
        if (word == "inherit") return word;
        // "rgb(0 0 0 / 50%)" is "rgb(0 0 0 , 50e-2)" to the library, which reads no percents.
        if (word.starts_with("rgb")) return Strings::Replace(Strings::Replace(word, "/", ","), "%", "e-2");
        if (word.starts_with("hsl")) return ToRgb(word);
        PangoColor color;
        guint16 alpha = 0;
        if (pango_color_parse_with_alpha(&color, &alpha, word.c_str()))
            return fmt::format("rgba({},{},{},{})", color.red >> 8, color.green >> 8, color.blue >> 8, alpha / 65535.0);
        if (word.find('(') != word.npos && !word.starts_with("url")) return "";
    }
    return "transparent";
}

/// What comes nearest to a value that the library does not know. It would lay a flexible box out within a line, where
/// it can hide its text, and put a bar that stays in view on top of the page.
std::string FindNearest(const std::string& name, const std::string& value) {
    const std::string plain = Strings::Trim(value.substr(0, value.find('!')));
    if (name == "display" && html::value_index(plain, style_display_strings) < 0)
        return plain.find("inline") == plain.npos ? "block" : "inline-block";
    return name == "position" && plain != "absolute" && plain != "relative" ? "static" : plain;
}

/// So that only a picture or gradient behind it shows through the letters.
bool CutsOutText(const std::string& declaration) {
    const size_t clip = declaration.find("background-clip");
    return clip != declaration.npos && declaration.find("text", clip) != declaration.npos;
}

bool HasLongSelector(std::string_view selectors) {
    while (selectors.size() > LongestSelector) {
        const size_t comma = selectors.find(',');
        if (comma > LongestSelector) return true;
        selectors.remove_prefix(comma + 1);
    }
    return false;
}

} // namespace

std::string KeepPlainStyles(const std::string& styles, html::element& root, bool isForAll) {
    std::vector<std::string> declarations;
    html::split_string(styles, declarations, ";", "", "\"'(");
    const bool isCutOut = std::ranges::any_of(declarations, CutsOutText);
    std::map<std::string, std::string> hidden; // variables of the page
    std::string kept;
    for (const std::string& declaration : declarations) {
        const size_t colon = std::min(declaration.find(':'), declaration.size() - 1);
        const std::string name = Strings::ToLower(Strings::Trim(declaration.substr(0, colon)));
        const std::string value = FillIn(declaration.substr(colon + 1), root);
        if (name.starts_with("--")) {
            if (const char* old = root.get_attr(name.c_str()); old && !isForAll) hidden.emplace(name, old);
            root.set_attr(name.c_str(), value.c_str());
            continue;
        }
        const std::string importance = value.substr(std::min(value.find('!'), value.size())) + ';';
        const bool isText = name == "color", isColor = isText || name == "background-color";
        const std::string color = isText || name.starts_with("background") ? FindColor(value) : "transparent";
        if (color.empty() || (isText && color == "transparent")) continue;
        if (isCutOut && name.starts_with("background")) {
            if (color != "transparent") kept += "color:" + color + importance;
            continue;
        }
        if (!isColor) kept += (name == "overflow-y" ? "overflow" : name) + ':' + FindNearest(name, value) + importance;
        if (isColor || name == "background" || color != "transparent")
            kept += (isText ? "color:" : "background-color:") + color + importance;
    }
    for (const auto& [name, value] : hidden) root.set_attr(name.c_str(), value.c_str());
    return kept;
}

std::string KeepPlainRules(const std::string& styles, html::element& root) {
    const std::string bare = WithoutComments(styles);
    std::string kept;
    bool isInMedia = false;
    int skipped = 0; // blocks that are open and left out
    for (size_t start = 0, end; (end = bare.find_first_of("{}", start)) != bare.npos; start = end + 1) {
        std::string_view head = std::string_view(bare).substr(start, end - start);
        if (bare[end] == '}') {
            if (skipped > 0) --skipped;
            else if (std::exchange(isInMedia, false)) kept += '}';
            continue;
        }
        head.remove_prefix(std::min(head.find_first_not_of(" \t\r\n", head.rfind(';') + 1), head.size()));
        // To the library a condition that it does not know is true, and every screen would be a dark one.
        const bool isMedia = head.starts_with("@media") && head.find("dark") == head.npos;
        if (skipped == 0 && !isInMedia && isMedia && !HasLongSelector(head)) {
            kept.append(head) += '{';
            isInMedia = true;
            continue;
        }
        const size_t close = bare.find_first_of("{}", end + 1);
        const bool isRule = close != bare.npos && bare[close] == '}' && !head.starts_with('@');
        if (skipped > 0 || !isRule) {
            ++skipped;
            continue;
        }
        const bool isForAll = !isInMedia && head.find_first_of(".#[") == head.npos;
        if (!HasLongSelector(head))
            kept.append(head) += '{' + KeepPlainStyles(bare.substr(end + 1, close - end - 1), root, isForAll) + '}';
        end = close;
    }
    return isInMedia ? kept + '}' : kept;
}

} // namespace Internal
