#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// Where a development machine could keep a list of test accounts. The player's data reports every new name and level
/// here, but the manager's own operations are empty hooks for patches, and nothing is stored.
class EditorGameAccountManager : public Object {
public:
    class Info : public Object {
    public:
        bool Selection = false;
        String Name = "";
        int Level = 0;
        String DeviceID = ""; // made up; the account's key
    };

    class InfoController : public Object {
    public:
        List<Ref<Info>> Infos;

        void AddNew();
        /// Adds the account if the list lacks it, which `SetLevel` does not.
        void SetName(const String& name, const String& deviceID);
        void SetLevel(int level, const String& deviceID);
        /// One that is not in the list leaves none selected.
        void Select(const Ref<Info>& info);
        void Delete(const Ref<Info>& info);

    private:
        Ref<Info> Find(const String& deviceID) const;
        Ref<Info> Add(const String& deviceID);
    };

    static Ref<EditorGameAccountManager> Instance();
    /// None until a patch gives it one.
    Ref<InfoController> Data() const;

    void Init();
    /// Without a selected account that of the first; none without any.
    String GetSelectedDeviceID();

    void Load();
    void Save();
    void AddNew();
    void Select(const Ref<Info>& info);
    void Delete(const Ref<Info>& info);
    void SetName(const String& userName, const String& deviceID);
    void SetLevel(int level, const String& deviceID);

private:
    Ref<InfoController> _infoController;
};
