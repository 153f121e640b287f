#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Character_Zovurari;
class Data_Equipment;
class Image;
class Label;
class ScrollView;
class Sprite;

/// Both pieces of equipment at a glance, while their page is open.
class UICharacterInfoEquipmentTap : public MessageListener {
public:
    static constexpr int ScrollLockCheckCount = 7; // rows from which a piece's stats scroll

    Ref<GameObject> Window;
    // One for each slot.
    List<Ref<Image>> Equipment_Icons;
    List<Ref<Image>> Equipment_Frames;
    List<Ref<Label>> Equipment_Names;
    List<Ref<Label>> Equipment_Levels;
    List<Ref<GameObject>> Equipment_Stats; // of rows, whose first two children are a stat's name and value
    List<Ref<ScrollView>> Equipment_StatScrollRects;

    List<Ref<Sprite>> SlotEquipmentGradeImages;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateInfo();
    void SetItemInfo(int index, const Ref<Data_Equipment>& equipment);

    Ref<Data_Character_Zovurari> _currentZovurari;
};
