/*
 * Times what it takes to turn the two login answers into a large player, and how long that
 * player's power takes to work out. LoginParsed only parses the two texts and is the yardstick.
 * LoginApplied decrypts the same texts and delivers them as packets, for which it may take five
 * times as long.
 */
#include <boost/json/parse.hpp>

#include "game/core/Settings.h"
#include "game/net/CryptoUtility.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "tests/bench/Figures.h"
#include "tests/bench/LargePlayer.h"
#include "tests/support/Frames.h"
#include "tests/support/Session.h"

namespace {

void LoginParsed(benchmark::State& state) {
    const LargePlayer large;
    for (auto _ : state) {
        benchmark::DoNotOptimize(boost::json::parse(large.answers.login.Str()));
        benchmark::DoNotOptimize(boost::json::parse(large.answers.heroes.Str()));
    }
}
BENCHMARK(LoginParsed);

/// From the cipher text through the controller to the finished player.
void LoginApplied(benchmark::State& state) {
    const LargePlayer large;
    const String key = Settings::BodyKey();
    const Bytes iv = Bytes::Filled(16);
    // Encrypting happens once, ahead of the loop, so only the decrypting is timed.
    const String login = CryptoUtility::Encrypt(large.answers.login, key, iv);
    const String heroes = CryptoUtility::Encrypt(large.answers.heroes, key, iv);
    LogInOffline();
    // This is a reference to the controller's own field, so assigning a new player below also
    // changes which player the next packets fill.
    Ref<Data_User>& player = UserController::Instance()->UserData = New<Data_User>();
    for (auto _ : state) {
        Deliver(New<Network::Packet_Login>(), CryptoUtility::Decrypt(login, key, iv));
        Deliver(New<Network::Packet_Heroes>(), CryptoUtility::Decrypt(heroes, key, iv));

        // The check and the exchange are not timed. Without a fresh player, later rounds would
        // apply the answers to one that is already filled.
        state.PauseTiming();
        if (player->ZovurariCount() != 300 || player->Items.Count() != 2000)
            state.SkipWithError("the player is not whole");
        player = New<Data_User>();
        StepFrames(); // the message about the characters holds them until it is delivered
        state.ResumeTiming();
    }
}
BENCHMARK(LoginApplied);

void PlayerPower(benchmark::State& state) {
    const LargePlayer large;
    const auto player = MakePlayer(large.answers);
    for (auto _ : state) benchmark::DoNotOptimize(player->Power());
}
BENCHMARK(PlayerPower);

const Figure login = Figure::Against("LoginApplied", "LoginParsed", 5);
const Figure power = Figure::Within("PlayerPower", 0.001); // screens read it whenever the player changes

} // namespace
