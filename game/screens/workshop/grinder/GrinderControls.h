/*
 * Declares the panel that follows the selected character and the two buttons that start or clear a
 * grind. They hold no reference to the grinder and learn of its state over the bus.
 */
#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Data_Character_Zovurari;
class UIMaterialImage;
class UIMaterialString;

/// Shows the number input while a character is selected, and a hint while none is.
class UIWorkshopGrinderSelectionInfo : public MessageListener {
public:
    Ref<GameObject> SelectionInfo;
    Ref<GameObject> UnselectionInfo;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const Ref<Data_Character_Zovurari>& character);

    // Remembered so that a removal can be matched against the character on display; null while the
    // hint is shown.
    Ref<Data_Character_Zovurari> _currentZovurari;
};

class UIWorkshopGrinder_Button_Grind : public UIButtonBase {
public:
    // Its active state is read back on a click, so it must not be used as mere decoration.
    Ref<GameObject> Disable;
    Ref<UIMaterialString> RequiredGoldText;
    Ref<UIMaterialImage> GoldBack;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void ShowPrice(int gold);
};

class UIWorkshopGrinder_Button_Reset : public UIButtonBase {
public:
    Ref<GameObject> Disable;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};
