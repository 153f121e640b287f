#include "game/devtools/battle/Test_Manager.h"

#include "engine/object/RunInstance.h"

Ref<Test_Manager> Test_Manager::Instance() {
    return RunInstance<Test_Manager>();
}

Ref<Tool_GameTestSaveData::PlayOptionInfo> Test_Manager::Option() const {
    return TestData->Option;
}
