/*
 * Turns the tower's table rows into floors and shows them on buttons. GetFloors joins the rows in
 * a range of ids with the user's records; a sector cuts its share out of that list and hands it to
 * its body, which fills one button for each floor. A click on a button posts
 * Event_PhantomTower_OnClick_Stage, which the buttons listen for too, so that the selection mark
 * can move. A separate list item chooses its range of ids by the month.
 */
#include "game/screens/tower/UIPhantomTower_Stage.h"

#include "engine/anim/Tween.h"
#include "engine/math/Random.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/player/Data_User.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Floor = UIPhantomTower_Stage::StageInfo;

constexpr int IDsPerTower = 10000;
constexpr int FloorsPerStep = 10;

/// Buttons that are left over are hidden.
void ShowFloors(const List<Ref<UIPhantomTower_Stage>>& buttons, const List<Ref<Floor>>& floors) {
    for (int index = 0; index < buttons.Count(); ++index) {
        buttons[index]->GetGameObject()->SetActive(floors.HasIndex(index));
        if (floors.HasIndex(index)) buttons[index]->SetInfo(floors[index]);
    }
}

} // namespace

List<Ref<Floor>> UIPhantomTower_Stage::GetFloors(const Ref<Data_User>& userData, int firstID, int lastID) {
    List<Ref<Floor>> floors;
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Stage::stage_type, int(Type_Stage::Tower))) {
        // Both ends belong to the range. The floors keep the order of the table, and the sectors
        // count their places in this list, so the rows have to stand in the order of the floors.
        if (row->id < firstID || row->id > lastID) continue;
        const auto floor = New<Floor>();
        floor->TableStage = row;
        floor->DataStage = userData->GetStageData(row->id);
        floor->DataUser = userData;
        floors.Add(floor);
    }
    return floors;
}

List<Ref<Floor>> UIPhantomTower_Stage::GetFloors(const Ref<Data_User>& userData) {
    // The subtraction keeps out the first id of the next tower: a tower at 20000 would end at
    // 29999.
    return GetFloors(userData, GameDefine::StageID_Tower, GameDefine::StageID_Tower + IDsPerTower - 1);
}

int UIPhantomTower_Stage::NumberOf(const Ref<Table_Stage>& floor) {
    // Id 20013 is floor 13. This holds as long as a tower's ids start at a multiple of 10000.
    return floor->id % IDsPerTower;
}

void UIPhantomTower_Stage::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_PhantomTower_OnClick_Stage);
    EnterButton->Clicked.Add(this, &UIPhantomTower_Stage::EnterStage);
    Button_FirstReward->Clicked.Add(this, &UIPhantomTower_Stage::OnClickFirstReward);
}

void UIPhantomTower_Stage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A button hears the clicks on others too, and drops its mark when the picked id is not its
    // own. One that has no floor yet is left as it is.
    if (const auto picked = data.As<Table_Stage>(); picked && _info)
        Selected->SetActive(picked->id == _info->TableStage->id);
}

void UIPhantomTower_Stage::SetInfo(const Ref<StageInfo>& info) {
    _info = info;
    const int number = NumberOf(info->TableStage);
    // With 12 floors cleared, next is 13: floors 1 to 12 show as cleared, 13 as current, and 14
    // and up are dimmed and cannot be entered.
    const int next = info->DataUser->TowerClearedLevel + 1;
    const bool cleared = number < next;
    const bool hasBoss = number % BossInterval == 0;

    StageNumber->SetText(FormatValue(number));
    // Both lists need two pictures, at place 0 for a floor still to be won and at place 1 for a
    // cleared one.
    BackImage->Sprite = (hasBoss ? BossBack : NormalBack)[cleared ? 1 : 0];
    Reward->SetActive(hasBoss);
    Image_Box->Sprite = ResourceLoad::GetIcon(info->TableStage->info_reward_box + (cleared ? "_open" : ""));
    Clear->SetActive(cleared);
    Current->SetActive(number == next);
    // Once the top floor is cleared, next lies beyond it, and the minimum keeps the mark there.
    // UIPhantomTower_List selects its floor by the same rule, so the mark and the selection agree.
    Selected->SetActive(number == std::min(next, GameDefine::Tower_MaxStage));
    Dim->SetActive(number > next);
    EnterButton->SetEnabled(number <= next);
}

void UIPhantomTower_Stage::EnterStage() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Event_PhantomTower_OnClick_Stage, _info->TableStage);
    Selected->SetActive(true);
}

void UIPhantomTower_Stage::OnClickFirstReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::StageReward, {{Event_StageReward_StageInfo, _info->DataStage}});
}

void UIPhantomTower_TowerBody::SetStageInfo(const List<Ref<Floor>>& floors) {
    ShowFloors(Stages, floors);
}

void UIPhantomTower_Sector::SetStageInfo(const List<Ref<Floor>>& floors) {
    // Later calls do nothing, which lets the window call this in every frame. The list must
    // therefore be complete at the first call.
    if (std::exchange(_isSet, true)) return;
    List<Ref<Floor>> own;
    // A sector with TowerIndex 10 and five buttons takes places 10 to 14, which are floors 11 to
    // 15. If the list ends sooner, ShowFloors hides the buttons left over.
    for (int index = TowerIndex; floors.HasIndex(index) && own.Count() < GetBody()->Stages.Count(); ++index)
        own.Add(floors[index]);
    GetBody()->SetStageInfo(own);
}

Ref<UIPhantomTower_TowerBody> UIPhantomTower_Sector::GetBody() {
    // The body is made at the first need. The window asks only for sectors near the view, so the
    // others go without one until the player scrolls to them.
    if (!_body) _body = Instantiate<UIPhantomTower_TowerBody>(TowerBody, GetGameObject());
    return _body;
}

void UIPhantomTower_List_SectorItem::SetUserData(const Ref<Data_User>&) {
    SetStageInfo();
}

void UIPhantomTower_List_SectorItem::SetStageInfo() {
    // Even months use the range 10000 ids higher: April adds 10000, and May adds nothing.
    const int tower = GameDefine::StageID_Tower + (DateTime::Now().GetMonth() % 2 == 0 ? IDsPerTower : 0);
    // StepIndex counts from 0, so step 2 covers floors 21 to 30.
    const int below = tower + FloorsPerStep * StepIndex;
    ShowFloors(Stages, UIPhantomTower_Stage::GetFloors(_userData, below + 1, below + FloorsPerStep));
}

void UIPhantomTower_DecorationMove::AwakeImpl() {
    MessageListener::AwakeImpl();
    SetMove();
}

// By the anchored position, which stays true when the screen is attached or changes its shape.
void UIPhantomTower_DecorationMove::SetMove() {
    // _moveDuration is the distance here, and _moveTime is how long the move takes. The sign is
    // drawn at random, so pieces can set out upwards or downwards.
    const float way = Random::Range(0, 2) == 0 ? _moveDuration : -_moveDuration;
    Tween::MoveAnchoredY(GetTransform(), GetTransform()->GetAnchoredPosition().y + way, _moveTime)
        .WithEase(Ease::InOutQuad)
        .WithRepeat(Repeat::BackAndForth);
}
