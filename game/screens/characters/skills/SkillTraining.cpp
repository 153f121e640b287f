/*
 * Prices the next level of the selected skill, sends the training request and fills the popup that
 * reports the result. The panel of needs and the button both take the number of kits from
 * NeedSkillMaxKitCount, so the amount shown is the amount checked. A click tests the material, the
 * kits and the gold in that order and sends nothing if one of them is short.
 */
#include "game/screens/characters/skills/SkillTraining.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/net/packets/HeroPackets.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/effects/UIAnimation_ShowHide.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

// Fits any cost table whose rows have a skill_level and a token.
template <class Costs>
int KitsAt(int level) {
    // The row is found by the level being left, not the one to be reached: going from 5 to 6 takes
    // the token of the row with skill_level 5. A level without a row takes no kits.
    const auto row =
        Table_Manager::Instance()->FindData<Costs>([&](const auto& cost) { return cost->skill_level == level; });
    return row ? row->token : 0;
}

} // namespace

// Active and awaken skills have a table each; the other types take no kits.
int UICharacterInfo_Skill_Button_SkillTraining::NeedSkillMaxKitCount(int level, Type_Skill skilltype) {
    if (skilltype == Type_Skill::Active) return KitsAt<Table_Basic_skill>(level);
    if (skilltype == Type_Skill::Awaken) return KitsAt<Table_Awakening_skill>(level);
    return 0;
}

void UICharacterInfo_Skill_Button_SkillTraining::UpdateInfo() {
    // Only the user data needs a check, since the base class calls UpdateInfo only with a skill in
    // place.
    if (!_userData) return;
    GetGameObject()->SetActive(!_skillData->IsMaxLevel());
    GoldValue->SetCost(_skillData->NextLevel_RequiredGold(), _userData->Gold);
    GoldButtonBack->Set(_skillData->NextLevel_RequiredGold(), _userData->Gold);
}

void UICharacterInfo_Skill_Button_SkillTraining::OnClickImpl() {
    if (!_skillData || !_userData) return;
    if (!CheckMaterial(*_userData, _skillData->NextLevel_RequiredItemID(), _skillData->NextLevel_RequiredItemCount()))
        return;
    if (!CheckMaterial(*_userData, ID_Item::Skill_Max_Kit, NeedSkillMaxKitCount(_skillData->Level, _skillData->Type)))
        return;
    // Gold equal to the price is enough. It is tested last, so a lack of items is dealt with
    // before a lack of gold.
    if (_userData->Gold < _skillData->NextLevel_RequiredGold())
        return SendMessageImmediate(Call_Popup_ShowDialog_LackGold);

    // The skill is named by its character and its index. Nothing is deducted or raised here; the
    // page reacts when the packet comes back as a response.
    const auto packet = New<Network::Packet_ResearchSkill>(_skillData->CharacterID);
    packet->Request->skill_index = _skillData->SkillIndex;
    _request->Send(packet, nullptr);
}

void UICharacterInfo_Skill_NeedMaterial::UpdateInfo() {
    if (!_userData) return;
    MaxLevel->SetActive(_skillData->IsMaxLevel());
    Ready->SetActive(!_skillData->IsMaxLevel());

    const int material = _skillData->NextLevel_RequiredItemID();
    // Without a valid item ID the icon is left as it was.
    if (material > 0) NeedMaterial1_Icon->Set(ID_Currency::Item, material, 0);
    NeedMaterial1_Amount->Set(_skillData->NextLevel_RequiredItemCount(), _userData->GetItemCount(material));

    const int kits =
        UICharacterInfo_Skill_Button_SkillTraining::NeedSkillMaxKitCount(_skillData->Level, _skillData->Type);
    // Zero kits hide the whole window, so what is set in it below is then not seen.
    NeedMaterial2Window->SetActive(kits >= 1);
    NeedMaterial2_Icon->Set(ID_Currency::Item, ID_Item::Skill_Max_Kit, 0);
    NeedMaterial2_Amount->Set(kits, _userData->GetItemCount(ID_Item::Skill_Max_Kit));
}

void UILabSkillTrainingComplete::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Lab_SkillTraining_Complete_Popup);
    Button_Close->Clicked.Add(this, &UILabSkillTrainingComplete::OnClickClose);
    Button_Detail->Clicked.Add(this, &UILabSkillTrainingComplete::OnClickDetail);
}

void UILabSkillTrainingComplete::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The data's type decides here, not the message ID: anything other than a trained skill gives
    // null and is ignored.
    if (const auto skill = data.As<Data_Skill_Zovurari>()) SetSkillInfo(skill);
}

void UILabSkillTrainingComplete::SetSkillInfo(const Ref<Data_Skill_Zovurari>& skill) {
    _data = skill;
    ShowSprite(Image_SkillIcon, ResourceLoad::GetSkillImage(skill->Image_IconName()));
    TMP_SkillName->SetText(skill->Name());
    TMP_SkillLevel->SetText(GameUtil::ToLevelText(skill->Level));
}

void UILabSkillTrainingComplete::OnClickDetail() {
    if (_data) UICharacterInfo_Skill::ShowGain(_data);
}

void UILabSkillTrainingComplete::OnClickClose() {
    // Disabled first, so that a second click cannot start the closing again while the animation
    // runs.
    Button_Close->SetEnabled(false);
    const auto animation = GetComponentInChildren<UIAnimation_ShowHide>(Search::IncludeInactive);
    // The closing is handed to the animation as a callback. Without an animation the popup is
    // hidden at once by message.
    if (animation) animation->Hide({this, [] { CloseScreen(Timing::AtOnce); }});
    else SendMessageImmediate(Call_Popup_HidePopup, GetGameObject());
}
