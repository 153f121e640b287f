/*
 * Puts the lobby's character where the saved settings say, shows the chosen one and keeps the
 * speech balloon beside it. Image and balloon start hidden; showing the lobby brings in the saved
 * character, and a selection in the customisation replaces it. Both go through ChangeCharacter,
 * which starts the speech and fades the picture in. In each late frame the balloon follows the
 * character inside _room, which changes between two areas as the customisation opens and closes.
 */
#include "game/screens/lobby/UILobbyCharacter.h"

#include "engine/device/Input.h"
#include "engine/files/Resources.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/screens/lobby/UILobby_SpeechBalloon.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/figures/Figure.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

constexpr float FadeInSeconds = 0.1f;

// Text that is not a number gives `otherwise`, so a setting that cannot be read leaves the default
// standing.
float SavedNumber(SaveManager::Key key, float otherwise) {
    return Strings::ParseFloat(SaveManager::GetString(key)).value_or(otherwise);
}

} // namespace

void UILobbyCharacter::AwakeImpl() {
    MessageListener::AwakeImpl();
    CharacterImage->GetGameObject()->SetActive(false);
    SpeechBalloon->GetGameObject()->SetActive(false);
    PlaceAsSaved();
    // Needed before the first late frame, which measures the balloon against it.
    _room = LobbyRoom;
}

void UILobbyCharacter::PlaceAsSaved() {
    const float scale = SavedNumber(SaveManager::Key::MainCharacterSize, CharacterRoot->GetLocalScale().x);
    CharacterRoot->SetLocalScale({scale, scale, scale});
    CharacterRoot->SetLocalRotation({0, 0, SavedNumber(SaveManager::Key::MainCharacterRot, 0)});
    if (const auto position = StringToVector3(SaveManager::GetString(SaveManager::Key::MainCharacterPos)))
        CharacterRoot->SetLocalPosition(*position);
}

// For "(1.5, -2.0, 0.0)", 16 characters long, the 14 between the brackets are split at the commas
// into three numbers. Fewer than three parts, or one that is no number, gives nullopt; parts
// beyond the third are ignored.
std::optional<Vector3> UILobbyCharacter::StringToVector3(const String& text) {
    const bool bracketed = text.Str().starts_with('(') && text.Str().ends_with(')');
    const List<String> parts = Strings::Split(bracketed ? Strings::Substring(text, 1, text.Length() - 2) : text, ",");
    if (parts.Count() < 3) return std::nullopt;

    const auto x = Strings::ParseFloat(parts[0]);
    const auto y = Strings::ParseFloat(parts[1]);
    const auto z = Strings::ParseFloat(parts[2]);
    if (!x || !y || !z) return std::nullopt;
    return Vector3{*x, *y, *z};
}

void UILobbyCharacter::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(
        {Event_UI_Showed, Event_LobbyChange_Show, Event_LobbyChange_Hide, Event_LobbyChange_Click_SelectionZovurari});
}

void UILobbyCharacter::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_UI_Showed: return OnScreenShown(data.As<String>());
    case Event_LobbyChange_Show:
    case Event_LobbyChange_Hide:
        _room = msgID == Event_LobbyChange_Show ? ChangeRoom : LobbyRoom;
        return Input::SetMultiTouchEnabled(msgID == Event_LobbyChange_Show);
    case Event_LobbyChange_Click_SelectionZovurari:
        if (const auto id = data.As<int>()) ChangeCharacter(*id, true);
        break;
    default: break;
    }
}

void UILobbyCharacter::OnScreenShown(const String& screen) {
    if (screen == WindowUIName::LobbyChange) SendMessage(Event_LobbyChange_MainCharacterTransform, CharacterRoot);
    // An active image means that a character is already standing there, so coming back to the
    // lobby neither loads nor greets again. Character 1 stands in when no choice is saved.
    if (screen == WindowUIName::Lobby && !CharacterImage->GetGameObject()->IsActive())
        ChangeCharacter(SaveManager::GetInt(SaveManager::Key::Lobby_Character, 1), false);
}

void UILobbyCharacter::ChangeCharacter(int id, bool force) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(id);
    // An unknown id leaves the present character and its speech untouched.
    if (!row) return;

    // Switched on before the speech is set, since a line without text switches the balloon off
    // again.
    SpeechBalloon->GetGameObject()->SetActive(true);
    SpeechBalloon->SetSpeech(force, row->id, GameUtil::GetZovurari_SpeechTextKey(row->image_key), 0, true);

    CharacterImage->GetGameObject()->SetActive(true);
    CharacterImage->SetIllustraion(row->image_key, false, false, false);
    CharacterImage->SetAlpha(0);
    // Stops the fade of a character chosen just before, so that two of them do not run on the same
    // image.
    _fadeIn.Stop();
    _fadeIn = Start(FadeIn());
}

Task UILobbyCharacter::FadeIn() {
    // The picture stays at alpha 0 while unused resources are released and for one frame more, so
    // the short fade does not overlap that work.
    co_await Resources::ReleaseUnused();
    co_await NextFrame();
    CharacterImage->SetAlphaByTween(1, FadeInSeconds, Ease::Linear);
}

void UILobbyCharacter::OnLateFrame() {
    SpeechRoot->SetPosition(SpeechCharacterPos->GetPosition());
    KeepBalloonInRoom();
}

/// On the character's other side where this one has no room.
void UILobbyCharacter::KeepBalloonInRoom() {
    const Ref<Transform> balloon = SpeechBalloon->GetTransform();
    const Vector2 size = balloon->GetSize();
    const Rect room = _room->GetRect();
    Vector3 place = _room->ToLocal(SpeechRoot->GetPosition());
    // With a room from 0 to 1000, a balloon 300 wide and its tip at 800, the right edge would be
    // at 1100, so it flips. A character at 700 mirrors the tip to 2 * 700 - 800 = 600, and the
    // balloon then covers 300 to 600.
    const bool flip = place.x + size.x > room.Max().x;
    if (flip) place.x = 2 * _room->ToLocal(CharacterRoot->GetPosition()).x - place.x;

    const float left = flip ? size.x : 0; // of the balloon's tip
    // Flipped, the balloon lies left of its tip, which moves both limits by its width: 300 to 1000
    // in that example, against 0 to 700 unflipped. std::clamp needs the lower limit not to exceed
    // the upper, so the room must be at least as large as the balloon.
    place.x = std::clamp(place.x, room.x + left, room.Max().x - size.x + left);
    place.y = std::clamp(place.y, room.y, room.Max().y - size.y);
    balloon->SetPosition(_room->ToWorld(place));
    Figure::SetFlip(balloon->GetGameObject(), flip);
    Figure::SetFlip(SpeechBalloon->Speech->GetGameObject(), flip); // which turns the words round again
}
