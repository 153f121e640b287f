/*
 * Does small, independent jobs: random picks, cutting up marked text, colours, object lifetime,
 * fading and checksums as text.
 */
#include "game/core/GameUtil.h"

#include "engine/anim/Tween.h"
#include "engine/device/Application.h"
#include "engine/math/Random.h"
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "game/core/GameDefine.h"
#include "game/core/util/Crc.h"

int GameUtil::Random10000() {
    return Random::Range(0, GameDefine::Game_OneHundredPercent);
}

float GameUtil::Random1() {
    return Random::Range(0.0f, 1.0f);
}

String GameUtil::GetRandomText(const String& text) {
    const List<String> pieces = Strings::Split(text, "#");
    return pieces.Count() > 1 ? pieces[Random::Range(0, pieces.Count())] : text;
}

// Plain text lands at even indexes and marked text, with its marks, at odd ones: "a*b*c" cut by
// "*" gives "a", "*b*", "c". Text that starts with a marked part gets an empty first piece, which
// keeps this order.
List<String> GameUtil::SplitByKey(const String& key, const String& text) {
    const List<String> pieces;
    const std::string_view mark = key;
    std::string_view rest = text;
    // An empty mark would be found without using up any text, and the loop would never end.
    while (!mark.empty()) {
        const size_t opening = rest.find(mark);
        const size_t closing = opening == rest.npos ? rest.npos : rest.find(mark, opening + mark.size());
        if (closing == rest.npos) break;
        const size_t end = closing + mark.size();
        pieces.Add(rest.substr(0, opening));
        pieces.Add(rest.substr(opening, end - opening));
        rest.remove_prefix(end);
    }
    // A mark without a partner stays in this last piece.
    if (!rest.empty()) pieces.Add(rest);
    return pieces;
}

Color GameUtil::HexCodeToColor(const String& hexCode, float alpha) {
    // Digits after "#RRGGBB" are dropped, as alpha comes from the argument. An unreadable code
    // gives white.
    return Color::Parse(Strings::Left(hexCode, 7)).value_or(Color::White).WithAlpha(alpha);
}

void GameUtil::MakeDontDestroyOnLoadNoWarn(const Ref<Object>& target) {
    const Ref<Component> component = target.As<Component>();
    if (const Ref<GameObject> object = component ? component->GetGameObject() : target.As<GameObject>())
        object->SetLifetime(Lifetime::AcrossLoads);
}

void GameUtil::ApplicationQuit() {
    Application::Quit();
}

void GameUtil::DoFadeInOut(const Ref<Image>& image, float duration) {
    image->SetAlpha(0);
    Tween::Fade(image, 1, duration);
}

String GameUtil::Crc16(const Bytes& data) {
    // The leading :: is needed because the member function hides the class of the same name.
    return std::to_string(New<::Crc16>()->ComputeCrc(data));
}

String GameUtil::Crc32(const Bytes& data) {
    return fmt::format("{:x}", New<::Crc32>()->Get(data));
}
