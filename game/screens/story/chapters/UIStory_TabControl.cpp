/*
 * Drives the story screen from messages: filters, chapters and episodes arrive through OnMessage,
 * and a change between the chapter window and the episode window is only noted there. OnFrame
 * carries the change out after a short wait, which leaves time for the fade of the old content. A
 * chosen episode leads either to the battle scene or to the viewer. When an episode ends, a reward
 * request goes to the server, and its answer comes back through the same OnMessage.
 */
#include "game/screens/story/chapters/UIStory_TabControl.h"

#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/RewardPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/story/chapters/ChapterList.h"
#include "game/screens/story/chapters/UIStory_StoryWindow.h"
#include "game/tables/StoryTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

constexpr float MusicFadeSeconds = 0.2f;

} // namespace

void UIStory_TabControl::AwakeImpl() {
    // The first view is set directly and not through SwitchTo, so nothing is pending and no wait
    // precedes it.
    UIBase::AwakeImpl();
    ChapterWindow->SetActive(true);
    StoryWindow->GetGameObject()->SetActive(false);
}

void UIStory_TabControl::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Story_FilterChange, Event_Story_ChapterSeleclt, Event_Story_CloseStoryWindow,
                 Event_Story_LowstorySelect, Event_Story_ScenarioEnd, Response_Net_Packet});
}

void UIStory_TabControl::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Story_FilterChange: return ChangeFilter(data.As<StoryFilter>().value_or(StoryFilter::Main));
    case Event_Story_ChapterSeleclt:
        // A chapter without a story is ignored and the current view stays. Otherwise the story
        // window gets its chapter first, as ShowView later only turns the window on.
        if (const auto chapter = data.As<UIStory_List_ItemChapter_ChapterInfo>(); chapter && chapter->Story) {
            StoryWindow->SetChapterInfo(chapter);
            SwitchTo(View::Episodes);
        }
        break;
    case Event_Story_CloseStoryWindow: return SwitchTo(View::Chapters);
    case Event_Story_LowstorySelect: return StartEpisode(data.As<Table_Story_low>());
    case Event_Story_ScenarioEnd: return CompleteEpisode(data.As<Table_Story_low>());
    case Response_Net_Packet:
        // After a story battle it is the lobby that has asked.
        if (const auto claim = data.As<Network::Packet_UserStories>()) {
            ShowRewards(claim->Response->rewards, false, Timing::AtOnce);
            StoryWindow->ListRefresh();
        }
        break;
    default: break;
    }
}

void UIStory_TabControl::ChangeFilter(StoryFilter filter) {
    // Choosing the tab that is already shown leaves the list alone, but from the episodes the same
    // tab leads back to the chapters. The switch may be asked for before _filter changes, because
    // ShowView reads _filter only once the wait is over.
    if (filter != _filter || !ChapterWindow->IsActive()) SwitchTo(View::Chapters);
    SetButtonStatus(filter);
}

void UIStory_TabControl::SetButtonStatus(StoryFilter filter) {
    _filter = filter;
    // Both lists are indexed by the filter's number, so TabsOff needs an entry for each one in
    // TabsOn.
    for (int tab = 0; tab < TabsOn.Count(); ++tab) {
        TabsOn[tab]->SetActive(tab == int(filter));
        TabsOff[tab]->SetActive(tab != int(filter));
    }
    if (filter == StoryFilter::Main) GameUtil::CheckAndGoTutorial(ID_EnterTutorial::Story);
}

void UIStory_TabControl::SwitchTo(View view) {
    // A second call during the wait replaces the view but does not restart the clock. If it comes
    // after 0.1 of the 0.15 seconds, the new view appears 0.05 seconds later.
    _nextView = view;
    if (ChapterWindow->IsActive()) ListChapter->SlotsFade(true);
    if (view == View::Chapters) StoryWindow->SetOnOff(false);
}

void UIStory_TabControl::OnFrame() {
    if (!_nextView) return;
    _waited += Time::GetDelta(Clock::Game);
    // With frames of 0.04 seconds the sum reaches 0.16 on the fourth one, and the view changes
    // then.
    if (_waited < _fadeChangeTime) return;
    _waited = 0;
    // The wish is taken out before it is carried out, so the next frame does not repeat it.
    ShowView(*std::exchange(_nextView, std::nullopt));
}

void UIStory_TabControl::ShowView(View view) {
    ChapterWindow->SetActive(view == View::Chapters);
    StoryWindow->GetGameObject()->SetActive(view == View::Episodes);
    if (view == View::Chapters) ListChapter->ApplyFilter(_filter);
    else StoryWindow->SetOnOff(true);
}

void UIStory_TabControl::StartEpisode(const Ref<Table_Story_low>& episode) {
    if (!episode) return;
    if (episode->story_type == Table_Story_low::Battle) {
        // The stage row is checked before anything is sent, so a wrong id leaves the player on
        // this screen.
        if (!Table_Manager::Instance()->GetData<Table_Stage_story>(episode->stage_story_id))
            return Log::Error("stage_story_id:{}", episode->stage_story_id);
        // The delivery is handed over ahead of the load request, so that it is already waiting
        // when the scene has loaded.
        SendMessage(Call_Scene_MesssageAfterLoad, New<Msg_DeliveryData>(Call_StoryBattle_LoadingStart, episode));
        SendMessage(Call_Scene_Load, SceneName::BattleStageScene);
    } else if (episode->story_type == Table_Story_low::Scene) {
        SendMessage(Call_Audio_BGMFadeOut, MusicFadeSeconds);
        // Stop and fade-in are both held back for as long as the fade-out takes. The viewer opens
        // without waiting for them.
        SendMessageDelay(Call_Audio_StopBGM, nullptr, MusicFadeSeconds);
        SendMessageDelay(Call_Audio_BGMFadeIn, MusicFadeSeconds, MusicFadeSeconds);
        OpenScreen(WindowUIName::StoryViewer, {{Event_Story_EnterViewer, episode}});
    }
}

void UIStory_TabControl::CompleteEpisode(const Ref<Table_Story_low>& episode) {
    // An episode whose reward was already given sends nothing, so replaying it neither reports a
    // completion nor asks for a second reward.
    if (!episode || _userData->CheckRewardedStory(episode->id)) return;
    SendMessage(Call_Corvane_Event_StoryCompletion, episode->id);
    GameAnalyticsManager::Instance()->StoryID = episode->id;
    SendMessage(Request_Net_Packet, New<Network::Packet_UserStories>(episode->id));
}

void UIStory_Button_Tab::OnClickAudio() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_tab);
}

void UIStory_Button_Tab::OnClickImpl() {
    SendMessage(Event_Story_FilterChange, Type);
}
