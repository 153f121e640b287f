/*
 * Plays the demo's sounds and checks what can be heard. One test plays the four voices of each
 * hero in turn and measures them; the other counts the playing sources after messages that start
 * music, reset the scene and start music again.
 */
#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "engine/sound/SoundSource.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/bus/MessageManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/Frames.h"
#include "tests/support/Listening.h"
#include "tests/support/LogWatch.h"

TEST(DemoSounds, EveryHeroHasFourShortVoices) {
    const auto source = GameObject::Create("Mouth")->AddComponent<SoundSource>();
    const auto heroes = Table_Manager::Instance()->GetDataList<Table_Character>();
    ASSERT_FALSE(heroes.IsEmpty());
    for (const auto& hero : heroes)
        for (const char* kind : {"talk", "call", "cheer", "hurt"}) {
            const String name = fmt::format("voice_{}_{}", hero->image_key, kind);
            const Ref<SoundClip> voice = ResourceLoad::GetCharacterVoiceAudio(name);
            ASSERT_TRUE(voice) << name;
            source->PlayOnce(voice);
            // Listening for 1.2 seconds gives the peak, which must lie between 0.5 and 0.7, and
            // also lets the clip run out. A longer voice fails the check that follows.
            EXPECT_NEAR(MeasurePeak(Listen(1.2f)), 0.6f, 0.1f) << name;
            EXPECT_FALSE(source->IsPlaying()) << name;
        }
}

TEST(DemoSounds, AResetEndsTheMusicAndTheNewRunPlaysItsOwn) {
    const auto playsAfter = [](MessageID id, const Any& data = nullptr) {
        MessageManager::SendMessageImmediate(id, data);
        StepFrames(4);
        return std::ranges::count_if(Scenes::FindComponents<SoundSource>(), &SoundSource::IsPlaying);
    };
    Scenes::Start("MainScene");
    StepFrames();
    // The 0 after the reset shows that the music ended, and the last 1 that the old music did not
    // return beside the new.
    EXPECT_EQ(playsAfter(MessageID::Call_Audio_PlayBGM_Local, Audio::bgm_download), 1);
    EXPECT_EQ(playsAfter(MessageID::Call_Scene_Reset), 0);
    EXPECT_EQ(playsAfter(MessageID::Call_Audio_PlayBGM_Local, Audio::bgm_download), 1);
}
