// Keeps what has been given back for the next one who asks, so that it need not be made anew.
#pragma once

#include <functional>
#include <vector>

#include "core/RTLOG.h"
#include "engine/basics/Ref.h"

template <class T>
class ObjectPool {
public:
    using Step = std::function<void(T& element)>;

    explicit ObjectPool(Step onGet = {}, Step onRelease = {})
        : m_ActionOnGet(std::move(onGet)), m_ActionOnRelease(std::move(onRelease)) {}

    Shared<T> Get() {
        if (m_Stack.empty()) {
            m_Stack.push_back(Make<T>());
            ++created;
        }
        const Shared<T> element = m_Stack.back();
        m_Stack.pop_back();
        if (m_ActionOnGet) m_ActionOnGet(*element);
        return element;
    }

    void Release(const Shared<T>& element) {
        if (!m_Stack.empty() && m_Stack.back() == element)
            return RTLOG::CLOGE("Internal error. Trying to destroy object that is already released to pool.");
        if (m_ActionOnRelease) m_ActionOnRelease(*element);
        m_Stack.push_back(element);
    }

    // Nothing calls these at present.
    int countAll() const { return created; }
    int countInactive() const { return static_cast<int>(m_Stack.size()); }
    int countActive() const { return countAll() - countInactive(); }

private:
    std::vector<Shared<T>> m_Stack;
    Step m_ActionOnGet, m_ActionOnRelease;
    int created = 0;
};
