#pragma once

#include "game/ui/controls/UIButtonBase.h"
#include "game/ui/navigation/ScreenTabs.h"

class Table_Story_low;
class UIStory_List_Chapter;
class UIStory_StoryWindow;

/// The story's screen: either the chapters of a tab, or the episodes of one. It starts those, and claims the reward for
/// each that is played to its end for the first time.
class UIStory_TabControl : public UIBase {
public:
    using StoryFilter = UIStory_TabControl_StoryFilter;

    // By filter.
    List<Ref<GameObject>> TabsOn;
    List<Ref<GameObject>> TabsOff;
    Ref<GameObject> ChapterWindow;
    Ref<UIStory_StoryWindow> StoryWindow;
    Ref<UIStory_List_Chapter> ListChapter;

    void SetButtonStatus(StoryFilter filter);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    enum class View { Chapters, Episodes };

    void ChangeFilter(StoryFilter filter);
    /// After a moment. The latest wish counts.
    void SwitchTo(View view);
    void ShowView(View view);
    void StartEpisode(const Ref<Table_Story_low>& episode);
    void CompleteEpisode(const Ref<Table_Story_low>& episode);

    float _fadeChangeTime = 0.15f;
    StoryFilter _filter = StoryFilter::Main;
    std::optional<View> _nextView;
    float _waited = 0;
};

class UIStory_Button_Tab : public UIButtonBase {
public:
    UIStory_TabControl_StoryFilter Type = UIStory_TabControl_StoryFilter::Main;

protected:
    void OnClickAudio() override;
    void OnClickImpl() override;
};
