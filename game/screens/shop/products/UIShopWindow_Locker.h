#pragma once

#include "game/screens/shop/UIShopWindow.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;

namespace Network {
class VaultInfo;
}

/// The tab in which what was bought for money waits to be collected.
class UIShopWindow_Locker : public UIShopWindowBase {};

/// Shows the server's latest list, and the rewards of an entry, wherever it was collected.
class UIShopWindow_List_Locker : public UIListVertical {
public:
    Ref<GameObject> Empty;

    void SetListInfo(const List<Ref<Network::VaultInfo>>& vaults);

    /// The request that collects an entry.
    static Ref<Network::Packet_Base> MakeClaim(const Ref<Network::VaultInfo>& vault);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Reload();
    void OnAnswer(const Any& packet);

    ForcedSwitch _isForceWindow;
};

class UIShopWindow_List_ItemLocker : public UIListItemBase {
public:
    Ref<Image> Icon;
    Ref<Label> TMP_Name;
    Ref<::Button> Button_Get;
    Ref<::Button> Button_Detail;

    void UpdateInfo() override;
    void OnClickGain();
    void OnClickDetail();

protected:
    void AwakeImpl() override;

private:
    Ref<PendingRequest> _claim = New<PendingRequest>();
};
