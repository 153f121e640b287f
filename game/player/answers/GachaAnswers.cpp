/*
 * Applies the results of gacha draws and reports them. The answer does not say which gacha was
 * drawn, so the reports rely on notes left in `UIStateInfoManager`, and on the request for the
 * number of draws.
 */
#include "game/net/packets/GachaPackets.h"
#include "game/player/answers/Applier.h"

using namespace Network;

namespace {

using Key = UIStateInfoManager::Key;

constexpr int TenDraws = 10;

// The limited gachas.
constexpr int SureSRGachaID = 5;
constexpr int BeginnersGachaID = 2;

std::optional<int> NotedByScreen(Key key) {
    return UIStateInfoManager::GetInfo(key).As<int>();
}

struct Gacha : Internal::Applier {
    void Draw(Packet_Gacha& packet) {
        // Comes first, because `DiamondsSpent` compares the balance at the start with the current
        // one.
        SetReward(*packet.Response);

        // A request without a count gives 0, which is reported as a single draw.
        const int count = packet.Request->count.value_or(0);
        ReportPrice(count == TenDraws);
        if (const auto type = NotedByScreen(Key::GachaType)) ReportDraw(*type, count);
    }

    void DrawForFree(Packet_GachaFree::Encrypted& answer) {
        user.SetZovurariInfos(answer.updated_heroes, true);
        user.SetActivityInfo(answer.activity);
    }

private:
    void ReportPrice(bool isTen) {
        // Draws that cost no diamonds have no price to report.
        if (DiamondsSpent() < 1) return;
        // Reads the mark and clears it, so that it applies to one paid draw only.
        const bool isCustom = std::exchange(analytics.Gach_Custom, false);
        const Reason one = isCustom ? Reason::CustomOne : Reason::BasicOne;
        const Reason ten = isCustom ? Reason::CustomTen : Reason::BasicTen;
        analytics.RemoveResource(Currency::Meteor, DiamondsSpent(), ItemType::Scout, isTen ? ten : one);
        if (isCustom) analytics.DesignEvent(Event1::Scout, isTen ? Event2::CustomTen : Event2::CustomOne, "On");
    }

    // The first match wins: an advert, then a limited gacha, then the count. Ten draws from gacha
    // 5 are thus tracked as "gacha_SR", not "10gacha". A missing note equals no number and falls
    // through.
    void ReportDraw(int type, int count) {
        analytics.DesignEvent_Gacha(type, count);
        if (NotedByScreen(Key::Gacha_AD) == 1) {
            analytics.DesignEvent_ADGacha(type, count);
            return ReportAs("ad_completion", Event2::Free);
        }
        if (NotedByScreen(Key::GachaID) == SureSRGachaID) return ReportAs("gacha_SR", Event2::Limit);
        if (NotedByScreen(Key::GachaID) == BeginnersGachaID) return ReportAs("10gacha_1-12", Event2::Limit);
        if (count == TenDraws) return ReportAs("10gacha", Event2::NormalTen);
        ReportAs("gacha", Event2::NormalOne);
    }

    void ReportAs(const String& eventName, Event2 action) {
        Track(eventName);
        analytics.DesignEvent(Event1::Scout, action, "On");
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::GachaAnswers = {
    {PacketID::Gacha, By<&Gacha::Draw>},
    {PacketID::GachaFree, By<&Gacha::DrawForFree>},
};

void UserController::OnPacket_Gacha(const Ref<Packet_Base>& packet) {
    Internal::GachaAnswers.Apply(*this, packet);
}
