#include <boost/json/parse.hpp>

#include "game/core/Settings.h"
#include "game/net/CryptoUtility.h"
#include "tests/bench/Figures.h"
#include "tests/bench/LargePlayer.h"
#include "tests/support/Frames.h"

namespace {

void LoginParsed(benchmark::State& state) {
    const LargePlayer large;
    for (auto _ : state) {
        benchmark::DoNotOptimize(boost::json::parse(large.answers.login.Str()));
        benchmark::DoNotOptimize(boost::json::parse(large.answers.heroes.Str()));
    }
}
BENCHMARK(LoginParsed);

/// From the cipher text to the finished player.
void LoginApplied(benchmark::State& state) {
    const LargePlayer large;
    const String key = Settings::BodyKey();
    const Bytes iv = Bytes::Filled(16);
    const String login = CryptoUtility::Encrypt(large.answers.login, key, iv);
    const String heroes = CryptoUtility::Encrypt(large.answers.heroes, key, iv);
    for (auto _ : state) {
        auto player = MakePlayer({CryptoUtility::Decrypt(login, key, iv), CryptoUtility::Decrypt(heroes, key, iv)});

        state.PauseTiming();
        if (player->ZovurariCount() != 300 || player->Items.Count() != 2000)
            state.SkipWithError("the player is not whole");
        player = nullptr;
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
