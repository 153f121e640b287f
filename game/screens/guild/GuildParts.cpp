/*
 * Gives the guild screens their shared dialogs, toasts, number and time texts, and a selector that
 * turns a position in a list into a setting. GuildSelector is built by OfShapes or OfLimits, then
 * needs Bind before anything selects, because Select writes straight into the label. Its index
 * carries the meaning: IsPublic and UserLevel read it back, so the order of the keys must match
 * them.
 */
#include "game/screens/guild/GuildParts.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GuildTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

// The place in this array is the selector's index, and one more than it is the number in the
// text's key. Reordering or inserting a level therefore shifts the texts as well.
constexpr int JoinLevels[] = {0, 10, 30, 50, 70};

Ref<Msg_Popup> MakeDialog(const String& titleKey, const String& textKey) {
    const auto dialog = New<Msg_Popup>();
    dialog->Title = TextManager::GetText(titleKey);
    dialog->Text = TextManager::GetText(textKey);
    dialog->YesText = TextManager::GetText("ui_ok");
    return dialog;
}

} // namespace

bool IsGuildFailure(MessageID msgID, const Any& data) {
    // The type of the data matters too: an error of the network that carries some other packet is
    // no guild failure.
    return (msgID == Response_Net_GuildError || msgID == Response_Net_Error) && data.As<Network::GuildPacket_Base>();
}

void PlayGuildClick() {
    SendTimed(Timing::NextFrame, Call_Audio_PlayFX, Audio::ui_button);
}

void ShowGuildToast(const String& key) {
    ShowToast(TextManager::GetText(key), Timing::AtOnce);
}

void ShowGuildNotice(const String& titleKey, const String& textKey) {
    SendTimed(Timing::AtOnce, Call_Popup_ShowDialog_OK, MakeDialog(titleKey, textKey));
}

void AskGuildQuestion(const String& titleKey, const String& subject, const String& textKey,
                      const Callback<void()>& onYes) {
    // Starts from the one-button notice and adds what a question needs, the second button and the
    // answer's callback.
    const Ref<Msg_Popup> dialog = MakeDialog(titleKey, textKey);
    // The name comes from a player, so its tags are disarmed; the text from the table keeps its
    // own.
    if (!subject.IsEmpty()) dialog->Text = WithoutTagEffects(subject) + "\n" + dialog->Text;
    dialog->NoText = TextManager::GetText("ui_cancel");
    // Holds a copy of onYes, since the answer comes after this function has returned. A no does
    // nothing further.
    dialog->CallBack = {nullptr, [onYes](bool yes, int) {
                            if (yes) onYes();
                        }};
    SendTimed(Timing::AtOnce, Call_Popup_ShowDialog_YesNo, dialog);
}

String WithoutTagEffects(const String& text) {
    // "<b>" turns into "<", the invisible space and "b>", which no longer reads as a tag.
    return Strings::Replace(text, "<", "<\u200B"); // a space without width
}

void ShowProfileHero(const Ref<Image>& image, int characterID) {
    if (const auto row = Table_Manager::Instance()->GetData<Table_Character>(characterID))
        image->Sprite = ResourceLoad::GetCharacterPotraitImage(row->image_key);
}

void ShowGuildExp(const Ref<Data_Guild>& guild, const Ref<Label>& label, const Ref<UIProgressBarBase>& bar) {
    const int level = guild->Level();
    // The last level has no next goal, so it shows a full bar and skips the table and the division
    // below.
    if (level == guild->MaxLevel()) {
        label->SetText("MAX");
        return bar->SetValue(1);
    }
    // The totals run on over all levels, so the part before this level is taken off both sides.
    // With 100 before it, a goal of 300 and 250 gained, the label reads "150 / 200" and the bar
    // stands at 0.75.
    const int base = GameUtil::GetPreGuildLevelTotalExp(level);
    const int needed = Table_Manager::Instance()->GetData<Table_Guild_exp>(level)->guild_total_exp - base;
    label->SetText(Format("{0} / {1}", guild->TotalExp - base, needed));
    bar->SetValue(float(guild->TotalExp - base) / needed);
}

String ToAgeText(TimeSpan age) {
    // The largest unit that is not zero wins and the rest is dropped: a day and five hours reads
    // as 1 day.
    if (age.GetDays() > 0) return FormatValue(age.GetDays()) + TextManager::GetText("ui_ago_day");
    if (age.GetHours() > 0) return FormatValue(age.GetHours()) + TextManager::GetText("ui_ago_hour");
    // The device's clock may be behind the server's.
    return FormatValue(std::max(age.GetMinutes(), 0)) + TextManager::GetText("ui_ago_minute");
}

String ToWaitText(const String& key, int seconds) {
    // 3725 seconds give 1, 2 and 5. Hours do not roll over into days, so 90000 seconds give 25, 0
    // and 0.
    return Format(TextManager::GetText(key), seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

// The selector

GuildSelector::GuildSelector(const List<String>& keys) : _keys(keys) {}

Ref<GuildSelector> GuildSelector::OfShapes() {
    // Public must stay first, since IsPublic tests for index 0.
    return New<GuildSelector>(List<String>{ShapeKey(true), ShapeKey(false)});
}

Ref<GuildSelector> GuildSelector::OfLimits() {
    List<String> keys;
    for (const int level : JoinLevels) keys.Add(LimitKey(level));
    return New<GuildSelector>(keys);
}

String GuildSelector::ShapeKey(bool isPublic) {
    return isPublic ? "ui_guild_join_shape_1" : "ui_guild_join_shape_2";
}

String GuildSelector::LimitKey(int userLevel) {
    const auto found = std::ranges::find(JoinLevels, userLevel);
    if (found == std::end(JoinLevels)) return nullptr;
    // Level 30 stands at index 2 and so gives "ui_guild_join_limit_3".
    return fmt::format("ui_guild_join_limit_{}", found - JoinLevels + 1);
}

void GuildSelector::Bind(const Ref<Label>& label) {
    _label = label;
    Select(0);
}

void GuildSelector::BindButtons(const Ref<Button>& previous, const Ref<Button>& next) {
    previous->Clicked.Add(this, [this] { OnClickArrow(-1); });
    next->Clicked.Add(this, [this] { OnClickArrow(1); });
}

void GuildSelector::Select(int index) {
    // The index is not checked here; callers must keep it within the keys.
    _index = index;
    _label->GetGameObject()->SetName(_keys[_index]);
    _label->SetText(TextManager::GetText(_keys[_index]));
}

void GuildSelector::SelectKey(const String& key) {
    // A missing key gives an index below zero, which is raised to 0. This also covers the null
    // that LimitKey returns for an unknown level.
    Select(std::max(_keys.IndexOf(key), 0));
}

void GuildSelector::Step(int step) {
    // Adding the count keeps a step back from going negative: of 5 keys, index 0 goes to (0 - 1 +
    // 5) % 5 = 4.
    Select((_index + step + _keys.Count()) % _keys.Count());
}

void GuildSelector::OnClickArrow(int step) {
    PlayGuildClick();
    Step(step);
}

bool GuildSelector::IsPublic() const {
    return _index == 0;
}

int GuildSelector::UserLevel() const {
    // Has a meaning just for a selector made by OfLimits, whose keys follow JoinLevels one for
    // one.
    return JoinLevels[_index];
}
