#pragma once

#include "engine/object/Map.h"
#include "engine/scene/Template.h"
#include "engine/ui/PointerHandler.h"
#include "game/ui/base/UIBase.h"

class Button;
class GameEventInfo;
class Table_Gacha_basic;
class UIGacha_Item;

namespace Network {
class GachaInfo;
class Packet_Base;
} // namespace Network

/// The carousel of the banners that the player may draw from. A banner is made when it is first shown.
class UIGacha_List : public UIBase {
public:
    static constexpr int FirstTutorialGachaID = 3;

    Template ItemObject;
    Ref<Transform> ItemParent;
    Ref<Button> Button_Pre;
    Ref<Button> Button_Next;
    Ref<GameObject> Pre;
    Ref<GameObject> Next;

    void SetGachaTableList();
    void SetTutorialGachaTableList();
    void ResetToLast();
    void ShowCurrentGachaItem(bool showAnimation);
    void MoveGachaItem(bool next);

    void OnClickPre();
    void OnClickNext();
    void OnBeginDrag(const PointerEvent& event);
    void OnEndDrag(const PointerEvent& event);

    /// Moves on as soon as the banners stand still.
    Task CRMoveNext();

    /// Takes over a banner's chosen group and its progress.
    void UpdateGachaInfo(const Ref<Network::GachaInfo>& gachaInfo);
    void UpdateGameEvent();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void OnAnswer(const Ref<Network::Packet_Base>& packet);
    void UseUpAllowance();
    void SetRows(const List<Ref<Table_Gacha_basic>>& rows);
    bool IsVisible(const Ref<Table_Gacha_basic>& row) const;
    void Step(bool next);

    int FindDiscountRate() const;
    Ref<Network::GachaInfo> FindNetInfo(int id) const;
    Ref<UIGacha_Item> GetItem(int index) const;
    void Fill(const Ref<UIGacha_Item>& item);

    List<Ref<Table_Gacha_basic>> _listGacha;
    List<Ref<Network::GachaInfo>> _listNetGachaInfo;
    List<Ref<UIGacha_Item>> _gachaItems; // one for each row; none until it is shown
    int _curIndex = 0;
    int _preIndex = 0;
    bool _isMoving = false;
    Vector2 _beginDragPos;
    int _requestGachaID = 0;
    int _freeGachID = 0; // whose video is being watched
    bool _tutorialGacha = false;
    int _tutorialGachaID = 0;
    Map<int, int> _gachaEanbleCount; // the draws left, by the ids of limited gachas
    List<Ref<GameEventInfo>> _listGameEvent;
    int _gachaDiscountRate = 0; // percent off ten draws
};
