#pragma once

#include "game/core/bus/MessageListener.h"

/// Hides its owner's objects while a skill that the owner has no part in darkens the stage. Nothing fades.
class BattleObjectAlphaByBlackScreen : public MessageListener {
public:
    class AlphaObject : public Object {
    public:
        explicit AlphaObject(const Ref<GameObject>& owner);

        /// Notes the state to come back to, unless the entry is hidden.
        void UpdateDefalutAlpha();
        void DoFadeOut(float duration);
        void DoFadeIn(float duration);

    protected:
        virtual void UpdateDefalutAlphaImpl();
        virtual void OnFadeOutStart();
        virtual void OnFadeInStart();
        virtual void DoFadeOutUpdate();
        virtual void DoFadeInUpdate();
        virtual void OnFadeOutComplete();
        virtual void OnFadeInComplete();

    private:
        Ref<GameObject> _owner;
        bool _end = true;
    };

    class AlphaGameObject : public AlphaObject {
    public:
        Ref<GameObject> Target;

        AlphaGameObject(const Ref<GameObject>& owner, const Ref<GameObject>& target);

    protected:
        void UpdateDefalutAlphaImpl() override;
        void OnFadeOutStart() override;
        void OnFadeInComplete() override;

    private:
        bool _defalutValue = false;
    };

    void AddRenderObject(const Ref<GameObject>& target);
    void RemoveRenderObject(const Ref<GameObject>& target);
    void SetEnable(bool enable);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void HideAll(float duration);
    void ShowAll();

    bool _hide = false;
    bool _enable = true;
    List<Ref<AlphaObject>> _alphaObjectList;
};
