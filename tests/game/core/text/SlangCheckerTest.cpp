/*
 * Checks that a word of the list is found anywhere in a text, whatever its case. Each checker here
 * is built after its list is in place; without a list nothing is found.
 */
#include "game/core/text/SlangChecker.h"

#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

TEST(SlangChecker, FindsTheListsWordsInAnyCaseAndPlace) {
    AllowMissingContent();
    const TempResources resources;
    EXPECT_FALSE(New<SlangChecker>("abc")->CheckSlang());

    // The two heading rows, an empty word, a row without a tab and a third column add no words.
    resources.Write("Data/Slang/Slang_TW.txt", "index\tword\r\nint\tstring\r\n1\tAbc\r\n2\t\nlonely\n3\tÄrger\tnote");
    const auto checker = New<SlangChecker>();
    EXPECT_FALSE(checker->CheckSlang());
    for (const char* text : {"word", "string", "lonely", "note", "ab c"})
        EXPECT_FALSE(checker->CheckSlang(text)) << text;
    for (const char* text : {"xxaBCxx", "ärger"}) EXPECT_TRUE(checker->CheckSlang(text)) << text;
    EXPECT_TRUE(checker->CheckSlang("")) << "an empty text stands for the last one";
}

TEST(SlangChecker, TheDemoHasAList) {
    EXPECT_TRUE(New<SlangChecker>("GameMaster7")->CheckSlang());
    EXPECT_FALSE(New<SlangChecker>("Rowan")->CheckSlang());
}
