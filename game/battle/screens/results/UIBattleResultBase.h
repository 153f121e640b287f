#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

/// What the result screens of stages and arenas have in common: a banner that makes way for popups, a jingle, and one
/// report to the server.
class UIBattleResultBase : public UIBase {
public:
    /// A button that leaves the battle. It appears when the server refuses the report.
    Ref<GameObject> WayOut;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual Ref<GameObject> GetBanner() const = 0;

    /// The popups under which the banner is put out of sight.
    virtual List<String> GetCoveringScreens() const = 0;

    void MoveBannerAway(bool away);
    void PlayJingle(bool win);

    void Report(const Ref<Network::Packet_Base>& packet, const Callback<void()>& onAnswer = nullptr);
    virtual void OnReportRefused();

    /// Once for each account: asks whether the player wants to be shown how characters grow stronger.
    void OfferHelpAfterDefeat();

private:
    void GoToHelp();

    Vector3 _bannerPosition;
    Ref<PendingRequest> _report = New<PendingRequest>();
};
