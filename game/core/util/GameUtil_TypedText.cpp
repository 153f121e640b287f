#include "game/core/GameUtil.h"

namespace {

/// Each allows all that those before it do.
enum class Use { PlayerName, GuildName, Message };

struct Script {
    char16_t first;
    char16_t last;
    Use allowedFrom;
};

constexpr Script Scripts[] = {
    {u'a', u'z', Use::PlayerName},     {u'A', u'Z', Use::PlayerName},
    {u'0', u'9', Use::PlayerName},     {0xFF21, 0xFF3A, Use::PlayerName}, // full-width capitals
    {0xFF41, 0xFF5A, Use::PlayerName},                                    // full-width small letters
    {0xFF10, 0xFF19, Use::PlayerName},                                    // full-width digits
    {0xAC00, 0xD7A3, Use::PlayerName},                                    // Hangul syllables
    {0x4E00, 0x9FFF, Use::PlayerName},                                    // CJK ideographs
    {0x3040, 0x30FC, Use::PlayerName},                                    // Hiragana and Katakana
    {0x1100, 0x1112, Use::GuildName},                                     // Hangul leading consonants
    {0x3130, 0x3163, Use::GuildName},                                     // Hangul letters
    {0x0000, 0x007F, Use::Message},                                       // all of ASCII
    {0xFF00, 0xFFEF, Use::Message},                                       // all half-width and full-width forms
};

/// A test of one UTF-16 unit, so a character that takes two never passes.
auto AllowedIn(Use use) {
    return [use](char16_t unit) {
        return std::ranges::any_of(Scripts, [&](const Script& script) {
            return script.allowedFrom <= use && unit >= script.first && unit <= script.last;
        });
    };
}

Use ChatUse(bool isName) {
    return isName ? Use::GuildName : Use::Message;
}

} // namespace

bool GameUtil::CheckingEnableText(const String& txt) {
    return std::ranges::all_of(ToUtf16(txt), AllowedIn(Use::PlayerName));
}

bool GameUtil::CheckingEnableChatText(const String& txt, bool isName) {
    return std::ranges::all_of(ToUtf16(txt), AllowedIn(ChatUse(isName)));
}

bool GameUtil::CheckRegex(const String& txt) {
    return std::ranges::any_of(ToUtf16(txt), AllowedIn(Use::PlayerName));
}

bool GameUtil::CheckRegexChat(const String& txt, bool isName) {
    return std::ranges::any_of(ToUtf16(txt), AllowedIn(ChatUse(isName)));
}
