// The base of every manager: one registered instance of each, found or made when it is first asked for.
#pragma once

#include "engine/Log.h"
#include "engine/Object.h"

template <class T>
class MonoSingleton : public Component {
public:
    // The registered manager, else the first one among the loaded screens, else a new one. The battle manager alone is
    // never made on demand: outside a battle the result is empty.
    static Ref<T> instance() {
        if (m_Instance) return m_Instance;
        m_Instance = Object::FindAnyOf<T>();
        if (!m_Instance) {
            if constexpr (TypeName<T>() == "BattleManager") return {};
            const std::string name(TypeName<T>());
            Log::Error("No instance of ", name, ", a temporary one is created.");
            Ref<T> made = Object::Make("Temp Instance of " + name)->template Add<T>();
            if (!m_Instance) m_Instance = made;
        }
        m_Instance->Init();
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
