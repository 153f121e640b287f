#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Image;
class Label;
class Sprite;

/// The pages of the option screen, and the version under them.
class UIOptionTab : public MessageListener {
public:
    /// A tab has the entry before its number in the lists.
    enum class Tap { None, General, Alarm, Account, Language };

    List<Ref<GameObject>> TapWindowList;
    List<Ref<Image>> TapButtonImage;
    List<Ref<Sprite>> TapButtonSprite; // plain and chosen, then the same two for the alarm tab
    Ref<Label> Version;

    void OnClickTap(int index);

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ChangeTap(Tap tap);
    void ShowWindow(Tap tap);
    void MarkButton(Tap tap);

    Tap _currentTap = Tap::None;
};

class UIOption_Button_Tab : public UIButtonBase {
public:
    int Index = 0; // the number of a `UIOptionTab::Tap`

protected:
    void OnClickImpl() override;
};
