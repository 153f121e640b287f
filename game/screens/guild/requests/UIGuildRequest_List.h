#pragma once

#include "game/ui/lists/UIListVertical.h"

class Data_Guild;
class Data_Stage;
class Image;
class Label;
class Table_Guild_request_info;
class UICommonRewardSlot;
class UICommonSDReadyBattle;

class UIGuildRequest_List_Item : public UIListItemBase {
public:
    class RequestInfo : public Object {
    public:
        int Index = 0; // in the table; the list leaves out those without a stage
        Ref<Table_Guild_request_info> Table_Request;
        Ref<Data_Guild> DataGuild;
        Ref<Data_User> DataUser;
        Ref<Data_Stage> DataStage;
        bool Selected = false;
    };

    Ref<Image> Image_Portrait;
    Ref<Label> TMP_StageName;
    Ref<Label> TMP_Cost;
    Ref<Label> TMP_OpenCondition;
    Ref<GameObject> Lock;
    Ref<GameObject> Free;
    Ref<GameObject> Cost;
    Ref<GameObject> Selected;
    Ref<UICommonRewardSlot> Slot_Cost; // shows what its template says

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<RequestInfo> _info;
};

/// The battles that only members can take on. A few a day are free; further ones cost guild coins.
class UIGuildRequest_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 192;
    static constexpr float SlotStart_Y = -61;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 110;
    static constexpr int ListLine = 1;

    Ref<UICommonSDReadyBattle> ReadyBattle;
    Ref<Label> TMP_Count;
    Ref<Label> TMP_PvpCoin; // the guild coins

    void OnClickStart();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowAllowance();
    void SetRequestList();
    void CreateSlots();
    void Select(int index);
    void SelectStage();
    Ref<UIGuildRequest_List_Item::RequestInfo> FindSelected() const;
    void StartBattle(int stageID);

    Ref<Data_Guild> _dataGuild;
    int _curIndex = 0;
    int _curTeamIndex = 0;
    List<Ref<UIGuildRequest_List_Item::RequestInfo>> _listInfo;
};

/// Asks whether a request is worth its guild coins. It stays open: the battle takes the whole scene's place.
class UIUseGuildCoin_Popup : public UIBase {
public:
    class UseCoinInfo : public Object {
    public:
        using OKResult = Callback<void()>;

        Ref<Table_Guild_request_info> Table_Request;
        Ref<Data_Stage> DataStage;
        OKResult CallBack;
    };

    Ref<Button> Button_OK;
    Ref<Label> TMP_Count;

    void OnClickOK();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<UseCoinInfo> _info;
};
