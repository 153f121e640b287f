#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/controls/UIButtonBase.h"

class Table_Contents_open_info;

/// The cover over the entry of a content. Locked, a tap tells the condition; ready, a tap opens the content; open, it
/// is out of the way.
class UICommonContentsLock : public UIButtonBase {
public:
    Type_Contents Content = Type_Contents::None;
    Ref<GameObject> Window; // takes the taps until the content is open
    Ref<GameObject> OpenReady;
    Ref<GameObject> Lock;
    List<Ref<GameObject>> LockOffObjects; // shown only while the content is open

    /// The lock is never ready: it waits until the content has been opened at another.
    bool AutoOpen = false;

    void UpdateInfo();

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    bool FollowsGuild() const;
    bool IsConditionMet() const;
    String GetReasonKey() const;
    void ShowLocked();
    void ShowReady();
    void ShowOpen();

    Ref<Table_Contents_open_info> _contentsOpenInfo;
    int _contentID = 0;
};

/// A cover that answers a tap with a toast.
class UICommonLockMask : public Component {
public:
    String text; // shown as it stands

    void OnClick();
};
