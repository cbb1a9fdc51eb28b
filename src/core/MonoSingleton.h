// The base of every manager: one registered instance of each, found or made when it is first asked for.
#pragma once

#include "engine/objects/Object.h"

// The first manager of a class among the loaded screens, else a new one on an object of its own. The battle manager
// alone is never made on demand: outside a battle the result is empty.
Component* FindOrMakeManager(std::string_view className);

template <class T>
class MonoSingleton : public Component {
public:
    static Ref<T> instance() {
        if (!m_Instance) {
            m_Instance = static_cast<T*>(FindOrMakeManager(TypeName<T>()));
            if (m_Instance) m_Instance->Init();
        }
        return m_Instance;
    }
    static bool IsCreate() { return static_cast<bool>(m_Instance); }

    virtual void Init() {}

    // The first copy registers itself. A manager with a creation step of its own takes the place of this one and is
    // registered when it is first asked for.
    void OnCreate() override {
        if (m_Instance) return;
        m_Instance = static_cast<T*>(this);
        Init();
    }
    void OnDestroy() override { m_Instance = nullptr; }
    void OnQuit() override { m_Instance = nullptr; }

private:
    inline static Ref<T> m_Instance;
};
