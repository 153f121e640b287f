#pragma once

#include "engine/math/Color.h"
#include "game/core/Identifiers.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListItemBase.h"

class Image;
class Label;
class Sprite;
class UIDevPage;

/// An item or a character to choose on the developers' page.
class UIDevSubButton : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<UIDevPage> DevPage;
        String Name;
        int ID = 0;
        bool Selected = false;
    };

    Ref<Label> Name;
    Ref<Image> ButtonImage;
    Ref<Sprite> EnableIamge;
    Ref<Sprite> DisableIamge;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
};

class UIDevSubButtonList : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 105;
    static constexpr float SlotStart_Y = -45;
    static constexpr float SlotSpace_X = 160;
    static constexpr float SlotSpace_Y = 55;
    static constexpr int ListLine = 3;

    void CreateSlots(const List<Ref<UIDevSubButton::Info>>& infoList);
    void UpdateList();

protected:
    void AwakeImpl() override;
};

/// Where a developer changes what the account holds. The server refuses everybody else. A tab's id is an `ID_Currency`.
class UIDevPage : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<Label> CurrentValue;
    Ref<Label> ApplyValue;
    Ref<GameObject> SubTapWindow;
    Ref<GameObject> TapButtons;
    Ref<GameObject> ValueWindow;
    List<Vector3> ValueWindowPosList; // beside each of the tab buttons
    Ref<Sprite> EnableTapImage;
    Ref<Sprite> DisableTapImage;
    Ref<UIDevSubButtonList> DevSubButtonList;
    // For what is not selected, and for what is.
    List<Color> TapButtonColor;
    List<int> TapButtonFontSize;

    void OnClickTap(int id);
    /// 0 stands for the first entry.
    void OnClickSubTap(int id);
    /// Adds to the change that is to be applied.
    void ValueChanged(int value);
    void OnClickApply();

    Ref<UIDevSubButton::Info> GetSelectedInfo() const;
    void ShowSelection(const Ref<Label>& caption, bool selected) const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateSubTap(int tap);
    void AddEntry(const String& nameKey, int id);
    void UpdateCurrentValue();
    int ReadCurrentValue() const;

    int _currentTap = ID_Currency::Diamond;
    int _currentSubTap = 0;
    int _currentValue = 0;
    int _applyValue = 0;
    List<Ref<UIDevSubButton::Info>> _buttonInfoList;
    bool _apply = false; // a change is on its way
};
