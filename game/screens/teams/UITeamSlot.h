#pragma once

#include "engine/math/Color.h"
#include "game/ui/base/UIBase.h"

class Data_Team_Zovurari;
class Label;
class TextInput;
class UICommonContentNotice;
class UITeamWindow_TeamInfo;

/// The tab of one team for stages, with its power and its name, which can be edited while the tab is selected.
class UITeamSlot : public UIBase {
public:
    int Index = 0;
    Ref<GameObject> EnableWindow;
    Ref<GameObject> SelectionWindow;
    Ref<GameObject> LockWindow; // the player has no such team
    Ref<Label> TeamPower;
    Ref<TextInput> TeamNameInput;
    Ref<Label> TeamName; // the input's own label
    Color EnableFontColor;
    Color DisableFontColor;
    Ref<UICommonContentNotice> ContentNotice; // warns of an empty slot

    void OnClickSlot();
    void OnInputBeign();
    void OnInputEndEvent(const String& text, bool byEnter);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void SetSelected(bool selected);
    void UpdateInfo();
    void UpdateMembers();
    void Rename(const String& name);

    Ref<Data_Team_Zovurari> _teamData;
    Ref<UITeamWindow_TeamInfo> _board; // while selected: the team with its edits
    String _originTeamName = "";
};
