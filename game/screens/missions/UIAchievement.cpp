/*
 * Runs the achievements screen: its tabs, the page that belongs to each, and the trophy level. The
 * chosen tab travels as a message that the screen remembers and the page windows compare with
 * their own. The screen stays hidden until the server has answered with the achievements, and then
 * sends the tab again so that the page is refreshed. Trophies are counted from the claimed
 * achievements and stage missions, weighted by grade and turned into a level.
 */
#include "game/screens/missions/UIAchievement.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/MissionPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/missions/MissionFace.h"
#include "game/tables/MissionTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"

using enum MessageID;

void UIAchievement::AwakeImpl() {
    MessageListener::AwakeImpl();
    SendMessage(Event_Achievement_Click_Tap, _tap);
}

void UIAchievement::OnFirstFrame() {
    Window->SetActive(false);
    SendMessage(Request_Net_Packet, New<Network::Packet_Achievements>());
}

void UIAchievement::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Achievement_Click_Tap, Response_Net_Packet});
}

void UIAchievement::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Data that holds no tab leaves the remembered one in place, so the message sent again below
    // always carries a tab.
    if (msgID == Event_Achievement_Click_Tap) _tap = data.As<Tap>().value_or(_tap);
    if (msgID != Response_Net_Packet || !data.As<Network::Packet_Achievements>()) return;
    Window->SetActive(true);
    SendMessageImmediate(Event_Achievement_Click_Tap, _tap); // its page was built from the old counters
}

void UIAchievementTapWindow::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Achievement_Click_Tap);
}

void UIAchievementTapWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Data without a tab compares unequal to any tab, so the window is then switched off.
    if (msgID == Event_Achievement_Click_Tap) Window->SetActive(data.As<UIAchievement_Tap>() == Tap);
}

Any UIAchievement_Button_Tap::GetChoice() const {
    return Tap;
}

void UIAchievement_Button_Tap::ShowChosen(bool chosen) {
    Enable->SetActive(chosen);
    Normal->SetActive(!chosen);
    if (chosen) GetGameObject()->MoveToLast();
}

void UIAchievementTrophy::AwakeImpl() {
    UIBase::AwakeImpl();
    // The position in Icons is the grade, so the icons must be set up in order of grade.
    for (int grade = 0; grade < Icons.Count(); ++grade)
        Icons[grade]->Sprite = ResourceLoad::GetIcon(GameUtil::GetTrophyIconName(grade));
}

void UIAchievementTrophy::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UIAchievementTrophy::UpdateUserData(const Ref<Data_User>& userData) {
    if (!userData) return;
    CountTrophies();
    int score = 0;
    // The length of _points sets how many grades count, and Scores needs a label for each. If two
    // grades were worth 10 and 30 points, 5 and 2 trophies would score 50 + 60 = 110.
    for (int grade = 0; grade < _points.Count(); ++grade) {
        Scores[grade]->SetText(GameUtil::ToNumberText(_counts[grade]));
        score += _counts[grade] * _points[grade];
    }
    ShowLevel(score);
}

// Counting starts from zero each time, so repeated updates do not add up. Ids without a row and
// grades outside _points are left out.
void UIAchievementTrophy::CountTrophies() {
    _counts = List<int>::Filled(_points.Count(), 0);
    const auto count = [&](const auto& row) {
        if (row && _counts.HasIndex(row->trophy)) ++_counts[row->trophy];
    };
    const auto tables = Table_Manager::Instance();
    for (const int id : _userData->CompleteAchievements) count(tables->GetData<Table_Achievement>(id));
    for (const auto& row : tables->GetDataList<Table_Mission>())
        if (_userData->CompleteStageMissions.Contains(row->id)) count(row);
}

void UIAchievementTrophy::ShowLevel(int score) {
    const auto levels = Table_Manager::Instance()->GetDataList<Table_Trophy_exp>();
    if (levels.IsEmpty()) return;
    int index = 0;
    // Each level's maximum is the cost of that level alone, not a running total. With maxima of
    // 100 and 200, a score of 250 pays 100 and leaves 150 of 200 on the second level; exactly 100
    // starts that level at 0. The last level is never left, so its score can exceed the maximum.
    while (score >= levels[index]->trophy_exp_maximum && levels.HasIndex(index + 1))
        score -= levels[index++]->trophy_exp_maximum;

    const Ref<Table_Trophy_exp> level = levels[index];
    const int full = level->trophy_exp_maximum;
    Trophy->Sprite = ResourceLoad::GetIcon(level->trophy_image);
    ProgressBar->SetValue(ShareOf(score, full));
    // The cap keeps the last level at 100%. Multiplying first keeps the fraction: 150 * 100 over
    // 200 is 75.
    ProgressRate->SetText(Format("{0}%", Divide(std::min(score, full) * 100, full)));
    TorphyName->SetText(Format("<size=-2>Lv.{0}</size> {1}", index + 1, TextManager::GetText(level->trophy_name)));
}
