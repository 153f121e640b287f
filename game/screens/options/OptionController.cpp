/*
 * Keeps one live options record in step with the stored JSON, the device and the screens. The
 * first frame loads the record or makes a new one, applies it and announces it; requests that come
 * earlier are dropped. From then on a changed record goes through Save, which settles whose
 * options count, then applies and announces them. Sleep mode lowers only the frame rate and the
 * drawn lines and leaves the record alone, so waking can restore both from it.
 */
#include "game/screens/options/OptionController.h"

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Display.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/battle/presentation/CelAniSkipManager.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"

namespace {

using Key = SaveManager::Key;
using Level = Data_Option::Value_LowHigh;
using Strategy = Data_Option::Value_AI;

constexpr int LowFrameRate = 24;
constexpr int LowLines = 480;
constexpr int MiddleLines = 720;
constexpr int WindowLines = 0; // however the window is resized

// A value outside the enum gives none, and ApplyResolution then leaves the frame rate as it is.
std::optional<int> FrameRateOf(Level speed) {
    switch (speed) {
    case Level::Low: return LowFrameRate;
    case Level::Middle: return 30;
    case Level::High: return 60;
    }
    return std::nullopt;
}

/// As the battle numbers its strategies.
std::optional<int> BattleNumberOf(Strategy strategy) {
    // The order differs from that of Value_AI, so a cast would not do: Balance is 0 there and 2
    // here.
    switch (strategy) {
    case Strategy::Attack: return 0;
    case Strategy::Defence: return 1;
    case Strategy::Balance: return 2;
    }
    return std::nullopt;
}

/// Android names its level in two digits, as in "API-27".
bool IsOldAndroid(std::string_view operatingSystem) {
    constexpr std::string_view Marker = "API-";
    constexpr int LastOldLevel = 27;
    const size_t at = operatingSystem.find(Marker);
    if (at == operatingSystem.npos) return false;
    // "API-27" gives "27" and counts as old, "API-28" does not. A text that ends after a single
    // digit fails the size check below and counts as new.
    const std::string_view digits = operatingSystem.substr(at + Marker.size(), 2);
    const int level = Strings::ParseInt(digits).value_or(0);
    return digits.size() == 2 && level >= 1 && level <= LastOldLevel;
}

/// None when the present user has no record, or a damaged one. One without a language has that of a first start.
Ref<Data_Option> ReadStoredOptions() {
    const String text = SaveManager::GetString(Key::Option_v3);
    if (text.IsEmpty()) return nullptr;
    try {
        const auto options = Json::Read<Data_Option>(text);
        if (options && options->Language == TextManager::Language::None)
            options->Language = TextManager::DafaultLanguage;
        return options;
    } catch (const FormatError& error) {
        // A damaged record is treated like a missing one, so Load goes on with first options
        // instead of failing.
        LogManager::Log("The stored options cannot be read: " + error.GetMessage());
        return nullptr;
    }
}

void UpdateUIScreenSize() {
    const Vector2 screen = Display::GetSize();
    const Ref<GameDefine> define = GameDefine::Instance();
    // Keeps the proportions of the screen at a height of ScreenHeight: 2000 by 1000 gives a width
    // of twice ScreenHeight.
    define->CurrentUIScreenWidth = screen.x * GameDefine::ScreenHeight / screen.y;
    define->CurrentUIScreenHeight =
        screen.x < GameDefine::ScreenWidth ? screen.y * GameDefine::ScreenWidth / screen.x : GameDefine::ScreenHeight;
}

} // namespace

String OptionController::GetDebugFlag() {
    const Ref<OptionController> controller = instance.Lock();
    // The weak reference locks to none once the controller is gone, and the record is none until
    // the first frame; both give an empty flag.
    return controller && controller->_dataOption ? controller->_dataOption->DebugFlag.Str() : "";
}

bool OptionController::IsDebugFast() {
    return Strings::Contains(GetDebugFlag(), "DebugFast");
}

Ref<Data_Option> OptionController::MakeFirstOptions(const String& operatingSystem) {
    const auto options = New<Data_Option>();
    options->PlaySpeed = Level::High;
    options->ResoulutionQuality = IsOldAndroid(operatingSystem) ? Level::Middle : Level::High;
    options->AI = Strategy::Attack;
    options->Language = TextManager::DafaultLanguage;
    // Notice is not in this list and so keeps its default, Off.
    for (auto* alert : {&options->ZovurariRecruit, &options->MovePower, &options->FinishRepeat,
                        &options->SearchComplete, &options->RandomShop, &options->SystemAlarm})
        *alert = Data_Option::Value_OnOff::On;
    return options;
}

void OptionController::AwakeImpl() {
    MessageListener::AwakeImpl();
    instance = this;

    // Not the size that is drawn in, which the controller before a reset may have lowered.
    const Vector2 screen = Display::GetNativeSize();
    // ApplyResolution uses the height as its upper limit, so a lowered one taken here could never
    // be raised again.
    _originScreenSize_Width = static_cast<int>(screen.x);
    _originScreenSize_Height = static_cast<int>(screen.y);
}

void OptionController::OnDestroyImpl() {
    // Another controller may have entered itself in its own AwakeImpl by now, and its entry must
    // stay.
    if (instance.Identity() == this) instance = nullptr;
    MessageListener::OnDestroyImpl();
}

void OptionController::OnFirstFrame() {
    Load();
}

void OptionController::OnFrame() {
    UpdateUIScreenSize(); // the player may resize the window
}

void OptionController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_Option_Get, MessageID::Call_Option_Set, MessageID::Call_Option_Save,
                 MessageID::Call_Option_OnSleepMode, MessageID::Call_Option_OffSleepMode});
}

void OptionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!_dataOption) return; // the load is still to come, and announces the record

    switch (msgID) {
    case MessageID::Call_Option_Get: return Announce();
    case MessageID::Call_Option_Set:
        // A message without a record neither changes nor stores anything.
        if (const Ref<Data_Option> options = data.As<Data_Option>()) {
            _dataOption = options;
            Save();
        }
        return;
    case MessageID::Call_Option_Save: return Save();
    case MessageID::Call_Option_OnSleepMode: return EnterSleepMode();
    // This is enough to wake up, since it sets both things that EnterSleepMode lowers: the frame
    // rate and the lines.
    case MessageID::Call_Option_OffSleepMode: return ApplyResolution();
    default: return;
    }
}

void OptionController::Load() {
    // Remembered so that Save can tell when another user has logged in.
    _userID = SaveManager::GetString(Key::UserID);
    _dataOption = ReadStoredOptions();
    if (!_dataOption) _dataOption = MakeFirstOptions(Device::GetOperatingSystem());
    Apply();
    TextManager::UpdateFontAsset(true);
    Announce();
}

void OptionController::Save() {
    // Who has logged in since gets their own options back; only a newcomer to this device takes over the present ones.
    const String userID = SaveManager::GetString(Key::UserID);
    // The exchange returns the former user and notes the present one in one step. If "A" was noted
    // and "B" is logged in, B's stored record is read, and when there is one it replaces the
    // options just handed in. The next Save finds "B" on both sides and writes as usual.
    const Ref<Data_Option> own = std::exchange(_userID, userID) != userID ? ReadStoredOptions() : nullptr;
    if (own) _dataOption = own;
    else SaveManager::SetString(Key::Option_v3, Json::Write(_dataOption, {.enumsAsNames = true}));
    // Needed in both cases, as the record may now be another user's, with its own language, volume
    // and resolution.
    Apply();
    Announce();
}

void OptionController::Apply() {
    TextManager::ChangeLanguage(_dataOption->Language, true);
    // An unknown strategy leaves the stored battle number as it was.
    if (const auto strategy = BattleNumberOf(_dataOption->AI)) SaveManager::SetInt(Key::InGame_AI, *strategy);
    // The separate key decides this field, so whatever the record held is overwritten on every
    // load and save.
    _dataOption->AssetQuality = SaveManager::GetInt(Key::AssetQuality) == 1 ? Level::High : Level::Low;
    Device::SetKeptAwake(true);
    if (IsEnumMember(_dataOption->ProduceSkip)) CelAniSkipManager::Instance()->Set(_dataOption->ProduceSkip);
    ApplyResolution();
}

// Only the lines that are drawn change. A phone fills its screen anyway, and a window stays as the player has put it.
void OptionController::ApplyResolution() {
    if (const auto rate = FrameRateOf(_dataOption->PlaySpeed)) Application::SetTargetFrameRate(*rate);

    const Level quality = _dataOption->ResoulutionQuality;
    // On a screen 1080 lines high, Low gives 480 and Middle 720. On one of 600 lines, Middle gives
    // 600, because no more lines are drawn than the screen has.
    const int lines = std::min(quality == Level::Low ? LowLines : MiddleLines, _originScreenSize_Height);
    Display::SetRenderHeight(quality == Level::High ? WindowLines : lines);
    UpdateUIScreenSize();
}

void OptionController::EnterSleepMode() {
    // The record is not edited here; ApplyResolution needs the player's own choices to undo this.
    Application::SetTargetFrameRate(LowFrameRate);
    Display::SetRenderHeight(LowLines);
}

void OptionController::Announce() {
    SendMessage(MessageID::Event_Option_Data, _dataOption);
}
