/*
 * Fills two views of a building with its level, experience and texts, and sends the claim for its
 * reward. Both panels look the building up in the user data by its kind and leave their widgets as
 * they are if there is none. The lobby view redraws when user data is set or updated; the status
 * view also redraws on a change of language and on two kinds of packet. Claims from both go
 * through one helper, each with the panel's own pending request.
 */
#include "game/screens/exploration/BuildingPanels.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/world/Data_Building.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

constexpr auto Building = Type_ContentResources::Building;

Ref<Table_Building_exp> LevelRowOf(const Ref<Data_Building>& building) {
    return Table_Manager::Instance()->GetData<Table_Building_exp>(building->Level);
}

// Experience as a share of the level's maximum: 30 of 120 gives 0.25. The casts come before the
// division so that the fraction is kept. A missing row or a maximum of 0 gives 0, and the result
// is not capped at 1.
float ExpShareOf(const Ref<Data_Building>& building) {
    const auto row = LevelRowOf(building);
    return row && row->building_exp_maximum != 0 ? float(building->Exp) / float(row->building_exp_maximum) : 0;
}

// The callback holds the packet, since it reads the rewards from its Response; `dialog` sets when
// they are shown. BuildingIndex changes only if Send returns true.
void Collect(const Ref<PendingRequest>& claim, Type_SearchBuilding kind, Timing dialog) {
    const auto packet = New<Network::Packet_BuildingReward>(int(kind));
    if (claim->Send(packet, {claim, [=] { ShowRewards(packet->Response->rewards, false, dialog); }}))
        GameAnalyticsManager::Instance()->BuildingIndex = int(kind);
}

} // namespace

void UISearchReward_Lobby_Building::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_Reward->Clicked.Add(this, &UISearchReward_Lobby_Building::OnClickReward);
}

void UISearchReward_Lobby_Building::SetUserData(const Ref<Data_User>&) {
    SetBuildingInfo();
}

void UISearchReward_Lobby_Building::UpdateUserData(const Ref<Data_User>&) {
    SetBuildingInfo();
}

void UISearchReward_Lobby_Building::SetBuildingInfo() {
    const int kind = int(Type);
    const Ref<Data_Building> building = _userData ? _userData->GetBuilding(kind) : nullptr;
    if (!building) return;
    TMP_Level->SetText(GameUtil::ToLevelText(building->Level));
    TMP_Name->SetText(GameUtil::GetContentName(Building, kind));
    TMP_Explain->SetText(GameUtil::GetContentExplanation(Building, kind));
    Image_Building->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(Building, kind));

    const auto row = LevelRowOf(building);
    // The top level is the one whose row is the table's last; references are compared, not levels.
    // A level without a row never counts as the top and shows 0%.
    const bool atTop = row && row == Table_Manager::Instance()->GetLastData<Table_Building_exp>();
    TMP_Exp->SetText(atTop ? "MAX" : Format("{0}%", ToInt(ExpShareOf(building) * 100)));
    ProgressBar->SetValue(atTop ? 1 : ExpShareOf(building));
    ActiveButton->SetActive(_userData->IsEnableBuildingReward(kind));
    InActiveButton->SetActive(!_userData->IsEnableBuildingReward(kind));
}

void UISearchReward_Lobby_Building::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    Collect(_claim, Type, Timing::NextFrame);
}

void UISearchStatus_Building::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_TextManager_ChangedLanguage, Response_Net_Packet});
    ButtonGain->Clicked.Add(this, &UISearchStatus_Building::GetReward);
}

void UISearchStatus_Building::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage || data.As<Network::Packet_WorldSearchComplete>() ||
        data.As<Network::Packet_BuildingReward>())
        SetBuildingInfo();
}

void UISearchStatus_Building::SetUserData(const Ref<Data_User>&) {
    SetBuildingInfo();
}

void UISearchStatus_Building::SetBuildingInfo() {
    const int kind = int(BuildingIndex);
    _dataBuilding = _userData ? _userData->GetBuilding(kind) : nullptr;
    if (!_dataBuilding) return;
    // The text keys count from 1 but the enum from 0, so Mine asks for building_name1.
    Name->SetText(TextManager::GetText(Format("building_name{0}", kind + 1)));
    Level->SetText(GameUtil::ToLevelText(_dataBuilding->Level));
    Explain->SetText(GameUtil::GetContentExplanation(Building, kind));
    BuildingImage->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(Building, kind));

    const auto row = LevelRowOf(_dataBuilding);
    ExpRatio->SetText(row ? Format("{0} / {1}", _dataBuilding->Exp, row->building_exp_maximum) : "0 / 0");
    Ratio->SetValue(ExpShareOf(_dataBuilding));

    // One answer drives the button, its sprite, its text and the dimming, so that they agree.
    // Buttonsprite needs two entries, as 1 is read while a reward waits.
    const bool waits = _userData->IsEnableBuildingReward(kind);
    ButtonGain->Interactable = waits;
    ButtonBack->Sprite = Buttonsprite[waits ? 1 : 0];
    ButtonText->SetText(TextManager::GetText(waits ? "ui_article_gain" : "ui_article_complete"));
    Dim->GetGameObject()->SetActive(!waits);
}

// Asks the user data again, because the button shows only what the last SetBuildingInfo found.
void UISearchStatus_Building::GetReward() {
    if (_userData->IsEnableBuildingReward(int(BuildingIndex))) Collect(_claim, BuildingIndex, Timing::AtOnce);
}
