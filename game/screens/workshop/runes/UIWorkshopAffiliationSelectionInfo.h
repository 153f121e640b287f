/*
 * Shows a summary of the chosen affiliation or, once a rune is tapped, that rune. The classes
 * don't call one another: each listens for the messages it needs and keeps its own idea of the
 * current affiliation. The stat list passes its entries to the slots as Info objects.
 */
#pragma once

#include "game/core/GameTypes.h"
#include "game/tables/Type_Affiliation.h"
#include "game/ui/lists/UIListVertical.h"

class Data_Affiliation;
class Image;
class Label;
class Sprite;

/// Beside the board: the selected rune, or else the summary of the affiliation.
class UIWorkshopAffiliationSelectionInfo : public MessageListener {
public:
    // Each message handled leaves exactly one of these two active.
    Ref<GameObject> Affiliation;
    Ref<GameObject> Rune;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// The head of the summary.
class UIWorkshopAffiliationSelectionInfo_Affiliation : public MessageListener {
public:
    Ref<Image> AffiliationIcon;
    Ref<Label> AffiliationName;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateInfo();

    Type_Affiliation _currentAffiliation = Type_Affiliation::None;
};

/// All that an affiliation's runes and pages add to its characters.
class UIWorkshopAffiliationStatList : public UIListVertical {
public:
    // These go to Refill as the start, the spacing and the line setting: start at (222, -20), with
    // 33 between slots in y.
    static constexpr float SlotStart_X = 222;
    static constexpr float SlotStart_Y = -20;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 33;
    static constexpr int ListLine = 1;

    Ref<GameObject> EmptyNotice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateStat();

    // Null until a tab is tapped, and UpdateStat does nothing till then.
    Ref<Data_Affiliation> _currentAffiliation;
};

class UIWorkshopAffiliationStatListSlot : public UIListItemBase {
public:
    // One row: a stat and its total, which UpdateStat never lets be 0.
    class Info : public Object {
    public:
        Type_Attribution Attribution{};
        int Value = 0;
    };

    Ref<Image> Icon;
    Ref<Label> StatName;
    Ref<Label> StatValue;
    List<Ref<Sprite>> StatIcons;

    void UpdateInfo() override;
};
