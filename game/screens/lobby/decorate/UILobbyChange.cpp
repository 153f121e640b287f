/*
 * Lets the player choose the lobby's music, background and character, and place the character by
 * hand. Arrow buttons and swipes send the same messages, so both end in `OnMessage` and the same
 * handlers. Choices go straight into `SaveManager`, and messages then tell others of a new track
 * or background. The character's transform also comes by message, and dragging and resizing do
 * nothing before it. Music and background are saved as numbers from 1, while the lists here count
 * from 0.
 */
#include "game/screens/lobby/decorate/UILobbyChange.h"

#include "engine/anim/Skeleton.h"
#include "engine/device/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PinchGesture.h"
#include "engine/ui/Pointer.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

using Key = SaveManager::Key;
using Size = UILobbyChange_Button_Size::Type_Size;

constexpr int MusicRows = 2;
// The slot of the chosen background. Its neighbours are reached with 1 and -1, so there must be
// three images.
constexpr int Centre = 1;

/// Into 0 to `count` - 1, round and round.
int Wrap(int index, int count) {
    // The remainder of a negative number is negative, hence the second step: for a count of 5, -1
    // becomes 4 and 5 becomes 0. The count must not be 0.
    return (index % count + count) % count;
}

String ToText(Vector3 position) {
    return Format("({0:F1}, {1:F1}, {2:F1})", position.x, position.y, position.z);
}

} // namespace

void UILobbyChange::AwakeImpl() {
    UIBase::AwakeImpl();
    // Place and scale belong to the slot, not to the image, and are noted before the images begin
    // to trade slots.
    for (const Ref<Image>& image : BackgroundImages) {
        _backgroundPositions.Add(image->GetTransform()->GetLocalPosition());
        _backgroundScales.Add(image->GetTransform()->GetLocalScale());
    }
    ZoomInOutAnimation->GetGameObject()->SetActive(false);
    // Starts invisible, so that the hint can fade in once there is a character.
    ZoomInOutAnimation->SetAlpha(0);
    _currentIndex = SaveManager::GetInt(Key::Lobby_Image, 1) - 1;
}

void UILobbyChange::OnDestroyImpl() {
    // Sent once on leaving, however many characters were tried, and not at all if none was picked.
    if (_hasChosenCharacter) SendPortrait();
    UIBase::OnDestroyImpl();
}

void UILobbyChange::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_LobbyChange_Click_MugicLeft, Event_LobbyChange_Click_MugicRight,
                 Event_LobbyChange_Click_BackgroundLeft, Event_LobbyChange_Click_BackgroundRight,
                 Event_LobbyChange_Click_SelectionZovurari, Event_LobbyChange_MainCharacterTransform,
                 Event_LobbyChange_ChangeCharacterSize});
}

void UILobbyChange::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_LobbyChange_Click_MugicLeft: return ChangeMugic(false);
    case Event_LobbyChange_Click_MugicRight: return ChangeMugic(true);
    case Event_LobbyChange_Click_BackgroundLeft: return ChangeBackground(true);
    case Event_LobbyChange_Click_BackgroundRight: return ChangeBackground(false);
    case Event_LobbyChange_Click_SelectionZovurari:
        // A message without an id changes nothing.
        if (const auto id = data.As<int>()) ChooseCharacter(*id);
        return;
    case Event_LobbyChange_MainCharacterTransform: return TakeCharacter(data.As<Transform>());
    // Without a size in the message the character keeps its scale.
    case Event_LobbyChange_ChangeCharacterSize: return ChangeCharacterSize(data.As<Size>().value_or(Size::Free));
    default: break;
    }
}

void UILobbyChange::SetUserData(const Ref<Data_User>&) {
    _bgmDatas = Table_Manager::Instance()->GetDataList(&Table_Lobby_back_info::type, MusicRows);
    _backgroundDatas = Table_Manager::Instance()->GetDataList<Table_Background_img_info>();
    if (!_backgroundDatas.HasIndex(_currentIndex)) _currentIndex = 0; // as the lobby itself has it then
    SetMugic();
    SetBackground();
    SetCharacter();
}

// Swipes

void UILobbyChange::BeginDrag_Mugic(const PointerEvent& event) {
    // Measures from where the pointer went down, not from where the drag was recognised.
    _beginDragPosition = event.pressPosition;
}

void UILobbyChange::EndDrag_Mugic(const PointerEvent& event) {
    EndDrag(event, Event_LobbyChange_Click_MugicLeft, Event_LobbyChange_Click_MugicRight);
}

void UILobbyChange::BeginDrag_Background(const PointerEvent& event) {
    _beginDragPosition = event.pressPosition;
}

void UILobbyChange::EndDrag_Background(const PointerEvent& event) {
    EndDrag(event, Event_LobbyChange_Click_BackgroundLeft, Event_LobbyChange_Click_BackgroundRight);
}

void UILobbyChange::EndDrag(const PointerEvent& event, MessageID toTheRight, MessageID toTheLeft) {
    const float travel = event.position.x - _beginDragPosition.x;
    // A travel of exactly `DragLenght` is still too short, and a cancelled drag sends nothing.
    if (!event.cancelled && std::abs(travel) > DragLenght) SendMessage(travel > 0 ? toTheRight : toTheLeft);
}

// The music

void UILobbyChange::SetMugic() {
    const int index = SaveManager::GetInt(Key::Lobby_BGM, 1) - 1;
    // A saved number outside the table leaves the name blank.
    MusicName->SetText(_bgmDatas.HasIndex(index) ? TextManager::GetText(_bgmDatas[index]->name) : "");
}

void UILobbyChange::ChangeMugic(bool next) {
    if (_bgmDatas.IsEmpty()) return;
    // Goes from the saved number to an index and back. With four tracks, next from 4 gives Wrap(4,
    // 4) + 1 = 1, and previous from 1 gives Wrap(-1, 4) + 1 = 4.
    const int number = Wrap(SaveManager::GetInt(Key::Lobby_BGM, 1) - 1 + (next ? 1 : -1), _bgmDatas.Count()) + 1;
    SaveManager::AddStringListItem(Key::New_LobbyBGM, FormatValue(number));
    // Saved before the messages go out, so that whoever reads the save on hearing them finds the
    // new track.
    SaveManager::SetInt(Key::Lobby_BGM, number);
    SendMessage(Call_ContentNotice_Update);
    SetMugic();
    SendMessage(Event_LobbyChange_ChangeBGM);
}

// The background

Ref<Table_Background_img_info> UILobbyChange::BackgroundAt(int offset) const {
    // Needs a filled table, as `Wrap` divides by its count; callers check that first.
    return _backgroundDatas[Wrap(_currentIndex + offset, _backgroundDatas.Count())];
}

bool UILobbyChange::IsLocked(const Ref<Table_Background_img_info>& background) const {
    // Ownership goes by the row's own `index`, not by its position in the list.
    return !_userData->WallpaperIDs.Contains(background->index);
}

void UILobbyChange::SetBackground() {
    if (_backgroundDatas.IsEmpty()) return;
    for (int slot = 0; slot < BackgroundImages.Count(); ++slot) {
        // Slots 0 to 2 show the offsets -1 to 1. With five rows and the first chosen, these are
        // rows 4, 0 and 1.
        const auto row = BackgroundAt(slot - Centre);
        BackgroundImages[slot]->Sprite = ResourceLoad::GetLobbyBackgroundThumbnail(row->thumbnail);
        BackgroundImages[slot]->GetComponent<UILobbyChange_Button_Background>()->SetLock(row, IsLocked(row));
    }
    // The images trade slots with each step, so the one now in the centre has to be put last among
    // its siblings anew.
    BackgroundImages[Centre]->GetGameObject()->MoveToLast();

    const auto current = BackgroundAt(0);
    BackgroundName->SetText(TextManager::GetText(current->name));
    const String mark = FormatValue(current->index);
    // An owned background is marked the first time it stands in the centre; a locked one stays
    // unmarked until it is owned.
    if (IsLocked(current) || SaveManager::ContainsStringListItem(Key::New_LobbyBack, mark)) return;
    LogManager::Log("SaveManager.Key.New_LobbyBack" + mark);
    SaveManager::AddStringListItem(Key::New_LobbyBack, mark);
    SendMessage(Call_ContentNotice_Update);
}

// Turns the carousel by one. Locked backgrounds can be looked at too, but only an owned one is
// saved and announced.
void UILobbyChange::ChangeBackground(bool next) {
    if (_backgroundDatas.IsEmpty()) return;
    const int step = next ? 1 : -1;
    _currentIndex = Wrap(_currentIndex + step, _backgroundDatas.Count());

    // With step 1 the left image goes round to the right end, and with -1 the right one to the
    // left.
    const Ref<Image> leaving = BackgroundImages[Centre - step];
    BackgroundImages.RemoveAt(Centre - step);
    BackgroundImages.Insert(Centre + step, leaving);
    for (int slot = 0; slot < BackgroundImages.Count(); ++slot) {
        // The order in the list has changed, so each image takes over the place and scale of its
        // new slot.
        BackgroundImages[slot]->GetTransform()->SetLocalPosition(_backgroundPositions[slot]);
        BackgroundImages[slot]->GetTransform()->SetLocalScale(_backgroundScales[slot]);
    }
    // Has to follow the reordering, because it fills the images by slot.
    SetBackground();

    // The lobby keeps the last owned background while a locked one is in view.
    if (IsLocked(BackgroundAt(0))) return;
    SaveManager::SetInt(Key::Lobby_Image, _currentIndex + 1);
    SendMessage(Event_LobbyChange_ChangeBackground);
}

// The pictures lie under the area that takes the swipes.
void UILobbyChange::OnPress_Background(const PointerEvent& event) {
    // Looks through everything under the pointer and clicks the first background button found,
    // then stops.
    for (const Ref<GameObject>& hit : Pointer::Raycast(event.position))
        if (const auto button = hit->GetComponent<UILobbyChange_Button_Background>()) return button->OnClick();
}

// The character

void UILobbyChange::ChooseCharacter(int id) {
    SaveManager::SetInt(Key::Lobby_Character, id);
    // Makes `OnDestroyImpl` send the portrait.
    _hasChosenCharacter = true;
    SetCharacter();
}

/// Who was chosen to stand in the lobby is the player's portrait too.
void UILobbyChange::SendPortrait() {
    const auto packet = New<Network::Packet_ProfileHero>();
    packet->Request->profile_hero_id = SaveManager::GetInt(Key::Lobby_Character, 1);
    SendMessage(Request_Net_Packet, packet);
}

void UILobbyChange::SetCharacter() {
    const auto character = _userData->GetZovurari(SaveManager::GetInt(Key::Lobby_Character, 1));
    ZovurariName->SetText(character ? character->Name() : "");
}

void UILobbyChange::TakeCharacter(const Ref<Transform>& character) {
    // The pinch gesture and the dragging here work on the same transform.
    Gesture->Target = _character = character;
    ZoomInOutAnimation->GetGameObject()->SetActive(true);
    ZoomInOutAnimation->Play(ZoomInOutAnimationName, true);
    // Schedules the fade-out first, because `HideHint` stops both tweens and would also end a
    // fade-in begun before it.
    HideHint(ZoomInOutHideDelay);
    _zoomInOutAnimationShowTween =
        Tween::Fade(ZoomInOutAnimation, 1, ZoomInOutHideDuration).WithDelay(ZoomInOutShowDelay);
}

// Also cancels a fade-in that is still waiting, so a touch during its delay keeps the hint from
// appearing afterwards.
void UILobbyChange::HideHint(float delay) {
    _zoomInOutAnimationShowTween.Stop();
    _zoomInOutAnimationHideTween.Stop();
    _zoomInOutAnimationHideTween =
        Tween::Fade(ZoomInOutAnimation, 0, ZoomInOutHideDuration).WithDelay(delay).OnComplete(this, [this] {
            ZoomInOutAnimation->GetGameObject()->SetActive(false);
        });
}

// Gives the pointer in the space of the character's parent, the one its local position is in, so
// that differences can be added to it directly.
Vector2 UILobbyChange::PointerBesideCharacter() const {
    return Canvas::ScreenToLocal(_character->GetGameObject()->GetParent(), Input::GetPointerPosition());
}

void UILobbyChange::OnPress(const PointerEvent&) {
    if (!_character) return;
    // Dragging adds up differences from this point, so the character does not jump to the pointer.
    _prePos = PointerBesideCharacter();
    _moveMode = true;
    HideHint(0);
}

void UILobbyChange::OnLateFrame() {
    if (!_character) return;
    // The scale is uniform, so x stands for all three axes.
    const float scale = _character->GetLocalScale().x;
    if (const float bounded = std::clamp(scale, Min, Max); bounded != scale)
        _character->SetLocalScale({bounded, bounded, bounded});

    // Checked wherever the pointer is let go. It saves even without a drag, since the scale may
    // have changed as well.
    if (Input::PointerWentUp()) {
        _moveMode = false;
        SavePlacement();
    }
    if (!_moveMode) return;
    const Vector2 pointer = PointerBesideCharacter();
    _character->SetLocalPosition(_character->GetLocalPosition() + WithZ(pointer - _prePos));
    // Only the travel since the last frame may be added. From (10, 0) to (14, 3) the character
    // moves by (4, 3), and without this line it would do so again in each frame.
    _prePos = pointer;
}

void UILobbyChange::SavePlacement() {
    // The position is rounded to one decimal.
    SaveManager::SetString(Key::MainCharacterPos, ToText(_character->GetLocalPosition()));
    SaveManager::SetString(Key::MainCharacterSize, FormatValue(_character->GetLocalScale().x));
    SaveManager::SetString(Key::MainCharacterRot, FormatValue(_character->GetLocalRotation().z));
}

void UILobbyChange::ChangeCharacterSize(UILobbyChange_Button_Size::Type_Size size) {
    if (!_character) return;
    if (size != Size::Free) {
        // Any size but `Small` and `Large` gives the middle scale here.
        const float scale = size == Size::Small ? Small : size == Size::Large ? Large : Mediume;
        // Has to come before the new tweens, which it would otherwise stop as well.
        Tween::StopAllOf(_character);
        Tween::Scale(_character, {scale, scale, scale}, Duration);
        // Saves the target, because the tween has only just begun and the transform still has its
        // old scale.
        SaveManager::SetString(Key::MainCharacterSize, FormatValue(scale));
    }
    // The empty vector is the parent's origin, and as a rotation it is upright. Both apply to
    // `Free` too.
    Tween::MoveLocal(_character, {}, Duration);
    Tween::Rotate(_character, {}, Duration);
    SaveManager::SetString(Key::MainCharacterRot, "0");
    SaveManager::SetString(Key::MainCharacterPos, ToText({}));
}
