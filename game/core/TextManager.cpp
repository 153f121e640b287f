/*
 * Loads tab-separated tables for the current language and turns a key into the text for a label.
 * The tables come from the built-in assets until `Init_AssetBundle` switches to the downloaded
 * ones, and are parsed anew then and at each change to another language except `None`. `GetText`
 * runs through `Expand`, which puts in the texts of other keys, then turns marks into tags, then
 * fills in the argument. English and error texts have tables of their own and skip these steps.
 */
#include "game/core/TextManager.h"

#include "engine/files/Folders.h"
#include "engine/files/Missing.h"
#include "engine/files/TextAsset.h"
#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Font.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/text/FontController.h"
#include "game/devtools/battle/Test_Manager.h"

namespace {

using TextTag = TextManager::TextTag;

// The most marks that are expanded in one pass over a text; those beyond stay as written.
constexpr int MostTags = 101;
constexpr size_t TagSearchLength = 10000;

/// Lines of a key, a tab and a value. Of a key that stands twice the first counts.
Map<String, String> ParseTable(const String& file) {
    // Lines with fewer than two fields are skipped, and fields after the second are ignored. A
    // written "\n" in a value becomes a real line break, which could not stand in a table of one
    // line per key.
    const Map<String, String> table;
    for (const String& line : Strings::Split(Strings::Replace(file, "\r", ""), "\n"))
        if (const List<String> fields = Strings::Split(line, "\t"); fields.Count() >= 2)
            table.TryAdd(fields[0], Strings::Replace(fields[1], "\\n", "\n"));
    return table;
}

/// "key%argument" as its pieces.
List<String> SplitRequest(const String& request) {
    return Strings::Split(request, ToUtf8({&TextManager::Key4, 1}));
}

/// A mark such as "#S040[", and the tags that take the place of it and of its bracket.
struct Mark {
    size_t length;
    std::u16string opening;
    std::u16string closing;
};

TextTag KindAt(std::u16string_view text, size_t at) {
    if (text.substr(0, at).ends_with(u"<color=")) return TextTag::None; // a finished tag, whose colour may begin with C
    const String start = ToUtf8(text.substr(at, 2));
    if (start == TextManager::Tag1) return TextTag::Color;
    if (start == TextManager::Tag2) return TextTag::Outline;
    return start == TextManager::Tag3 ? TextTag::Size : TextTag::None;
}

// `length` counts the mark from "#" up to and including its bracket: "#CFF0000[" is 2 + 6 + 1 = 9,
// "#S040[" is 2 + 3 + 1 = 6 and "#O[" is 3. The value itself is not checked, only that the bracket
// stands where it should and that a "]" follows.
std::optional<Mark> MarkAt(std::u16string_view text, size_t at) {
    const auto value = [&](size_t length) { return std::u16string(text.substr(at + 2, length)); };
    Mark mark;
    switch (KindAt(text, at)) {
    case TextTag::None: return std::nullopt;
    case TextTag::Color: mark = {9, u"<color=#" + value(6) + u">", u"</color>"}; break;
    case TextTag::Outline:
        mark = {3, u"<material=" + ToUtf16(TextManager::OutlineMaterial) + u">", u"</material>"};
        break;
    case TextTag::Size: mark = {6, u"<size=" + value(3) + u">", u"</size>"}; break;
    }
    const size_t bracket = at + mark.length - 1;
    // A "]" is required here because `ExpandFirstMark` replaces one without looking: `replace` at
    // `npos` would throw.
    if (bracket >= text.size() || text[bracket] != u'[' || text.find(u']', bracket) == text.npos) return std::nullopt;
    return mark;
}

/// False when no mark is left.
bool ExpandFirstMark(std::u16string& text) {
    // `npos` is larger than `TagSearchLength`, so this one test ends the loop both when no "#" is
    // left and when the next lies too far on. "#S040[big] one" becomes "<size=040>big</size> one".
    for (size_t at = text.find(u'#'); at < TagSearchLength; at = text.find(u'#', at + 1)) {
        const std::optional<Mark> mark = MarkAt(text, at);
        if (!mark) continue;
        text.replace(at, mark->length, mark->opening);
        text.replace(text.find(u']'), 1, mark->closing); // the first of the whole text, wherever the mark stood
        return true;
    }
    return false;
}

String ExpandMarks(const String& value) {
    if (!Strings::Contains(value, "#")) return value;
    std::u16string text = ToUtf16(value);
    for (int count = 0; count < MostTags; ++count)
        if (!ExpandFirstMark(text)) break;
    return ToUtf8(text);
}

} // namespace

TextManager::TextManager() {
    Init();
}

Ref<TextManager> TextManager::Instance() {
    return RunInstance<TextManager>();
}

void TextManager::Init() {
    if (!std::exchange(_init, true)) SetDefaultText();
}

void TextManager::Init_AssetBundle() {
    // Must come first, since `GetTableData` picks its source by it.
    _assetbundleMode = true;
    SetDefaultText();
    UpdateFontAsset(false);
}

void TextManager::SetDefaultText() {
    _enText = ParseTable(GetTableData(TableName + EnumName(Language::EN)));
    UpdateBaseText();
}

void TextManager::UpdateBaseText() {
    _text = ParseTable(GetTableData(TableName + EnumName(_currentLanguage)));
    const String errors = GetTableData(ErrorTableName + EnumName(_currentLanguage));
    // A language without error texts borrows those of `DafaultLanguage`; the ordinary texts have
    // no such fallback.
    _text_error = ParseTable(errors.IsEmpty() ? GetTableData(ErrorTableName + EnumName(DafaultLanguage)) : errors);
}

String TextManager::GetTableData(const String& resource) const {
    if (!_assetbundleMode) {
        const Ref<TextAsset> file = TextAsset::Load("Data/TableData/" + resource);
        return file ? file->GetText() : "";
    }
    const String text = ResourceLoad::GetTableData(resource);
    try {
        Files::WriteText(Files::Join(Folders::GetWritable(), resource + ".txt"), text);
    } catch (const FileError& error) {
        LogManager::LogError(error.ToString()); // the game itself never reads the copy
    }
    return text;
}

TextManager::Language TextManager::CurrentLanguage() {
    return Instance()->_currentLanguage;
}

void TextManager::ChangeLanguage(Language language, bool sendMsg) {
    const Ref<TextManager> texts = Instance();
    // The new language is stored before the tests. After `CN`, `None`, `CN` the last call finds
    // `None` as the old value and so loads the tables again.
    if (std::exchange(texts->_currentLanguage, language) == language || language == Language::None) return;
    texts->UpdateBaseText();
    UpdateFontAsset(false);
    // Sent last, so that whoever listens already reads the new texts.
    if (sendMsg) MessageManager::SendMessage(MessageID::Event_TextManager_ChangedLanguage, language);
}

void TextManager::UpdateFontAsset(bool forceResource) {
    // When the font cannot be had, the fallbacks of before stay in place.
    if (const Ref<Font> font =
            ResourceLoad::GetTMPFontAsset(FontController::FontNameOf(CurrentLanguage()), forceResource))
        Font::SetFallbacks({font});
}

bool TextManager::UseTWStoryAsCN() {
    return true;
}

String TextManager::GetText(const String& key) {
    return Instance()->Expand(key, nullptr);
}

// "key%5" with the value "Lv.{0}" gives "Lv.5". The argument goes in after the marks, so a mark
// within it is not expanded at this level. Only the piece up to a second "%" is used, and without
// an argument "{0}" stays. A key whose value is empty is reported like an unknown one.
String TextManager::Expand(const String& request, const List<String>& openKeys) const {
    if (request.IsEmpty()) return nullptr;
    const List<String> pieces = SplitRequest(request);
    const String key = pieces[0];
    String text = _text.Get(key);
    if (Strings::Contains(text, Key1)) {
        // A new list for each level, so a key is barred only within its own references and may
        // still be used twice side by side.
        const List<String> keys = {key};
        keys.AddRange(openKeys);
        text = ExpandReferences(text, keys);
    }
    text = ExpandMarks(text);
    if (!text.IsEmpty() && pieces.Count() > 1 && !pieces[1].IsEmpty()) text = Format(text, pieces[1]);
    if (text.IsEmpty()) LogNotFound(key);
    return text;
}

// Cuts the two characters off both ends of each odd piece: "@@name@@" has 8, and 4 are taken from
// position 2. If "a" holds "x@@b@@" and "b" holds "@@a@@", asking for "a" gives "x@@a@@", because
// "a" is already open when "b" refers to it.
String TextManager::ExpandReferences(const String& value, const List<String>& openKeys) const {
    const List<String> pieces = GameUtil::SplitByKey(Key1, value);
    for (int index = 1; index < pieces.Count(); index += 2) {
        const String request = Strings::Substring(pieces[index], Key1_Length, pieces[index].Length() - 2 * Key1_Length);
        // Compared without its argument, or "@@a%1@@" within "a" would go round without end.
        if (!openKeys.Contains(SplitRequest(request)[0])) pieces[index] = Expand(request, openKeys);
    }
    return Strings::Join(pieces, "");
}

String TextManager::GetText_EN(const String& key) {
    return Instance()->_enText.Get(key, "");
}

String TextManager::GetErrorText(int code) {
    const Ref<TextManager> texts = Instance();
    const String text = texts->_text_error.Get(std::to_string(code));
    if (text.IsNone()) texts->LogNotFound(fmt::format("Error{}", code));
    return text;
}

List<String> TextManager::GetTextKey2Split(const String& key, Out<String> originText) {
    originText = GetText(key);
    return GameUtil::SplitByKey(Key2, originText);
}

void TextManager::LogNotFound(const String& key) const {
    // Quiet in test mode, where neither the log nor `Missing` hears of the key.
    if (key.IsEmpty() || Test_Manager::Instance()->TestMode) return;
    LogManager::LogWarning(Format("Not found lan[{0}], text[{1}]", _currentLanguage, key));
    Missing::Reported(fmt::format("the text \"{}\"", key));
}
