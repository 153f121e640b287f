#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/base/UIBase.h"

class Data_Affiliation_Rune;
class GameEventInfo;
class Image;
class Label;
class Sprite;
class UICommonRewardSlot;
class UIMaterialImage;
class UIMaterialString;

/// What a rune gives at one level.
class UIWorkshopAffiliationSelectionInfo_Rune_Stat : public Component {
public:
    Ref<Label> Level;
    Ref<Label> StatName;
    Ref<Label> StatValue;

    void Set(Type_Attribution attribution, int level, int value);
};

/// The selected rune, with the gain, the cost and the chance of its next study. It has the outcome of a study by hand
/// presented, and gives nothing away until that is over.
class UIWorkshopAffiliationSelectionInfo_Rune : public UIBase {
public:
    Ref<GameObject> RuneInfoWindow;
    Ref<GameObject> RuneMaxLevelWindow; // in its place at the last level
    Ref<Image> RuneIcon;
    Ref<Image> RuneBack;
    Ref<Label> RuneLevel;
    Ref<Label> StatValue;
    Ref<GameObject> StarImages; // a child for each level, whose first child lights it
    List<Ref<Sprite>> RuneBackSprites;
    Ref<UIWorkshopAffiliationSelectionInfo_Rune_Stat> CurrentRuneStat;
    Ref<UIWorkshopAffiliationSelectionInfo_Rune_Stat> PreviewRuneStat;
    Ref<UIMaterialString> GoldCost;
    Ref<UICommonRewardSlot> Material1;
    Ref<UIMaterialString> Material1Cost;
    Ref<UICommonRewardSlot> Material2;
    Ref<UIMaterialString> Material2Cost;
    Ref<UIMaterialImage> CostBack;
    Ref<Label> SuccessRate;
    Ref<GameObject> CostInfoInfoWindow;
    Ref<GameObject> Discount; // the chance during a research event
    Ref<Label> DiscountValue;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateGameEvent(const List<Ref<GameEventInfo>>& events);
    void UpdateRuneInfo();
    void ShowCost();

    /// True if the player has that many.
    bool ShowMaterial(const Ref<UICommonRewardSlot>& slot, const Ref<UIMaterialString>& cost, int itemID, int count);
    void ShowChance();

    Ref<Data_Affiliation_Rune> _currentRune;
    bool _autoStudying = false;
    bool _studying = false; // a study by hand waits for its answer, or is being presented
    int _addRate = 0;       // percentage points
};
