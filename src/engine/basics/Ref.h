// Checked references: a Ref reads as empty once its object is destroyed, and using an empty one throws.
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/basics/TypeName.h"

// Something was used that is gone or never was. It ends the handler or routine in which it rose.
struct MissingReference : std::runtime_error {
    using std::runtime_error::runtime_error;
    // Kept out of line, so that the check stays a compare and a jump.
    [[noreturn]] static void Throw(std::string_view type);
};

// What a Ref can point to: objects and components. A number tells whether the one it was made for still lives.
class Living {
public:
    Living() = default;
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;
    virtual ~Living() { EndLife(); }

    // Destroyed: references read as empty, and the memory goes at the end of the frame.
    bool Ended() const { return slot == kGone; }

private:
    friend struct LifeMark;
    friend class World;
    void EndLife();

    static constexpr uint32_t kGone = ~0u;
    mutable uint32_t slot = 0;       // given out at the first reference
    mutable uint32_t copyPlace = 0;  // its place in the copy that World is making
};

// The place and the number that a reference remembers.
struct LifeMark {
    uint32_t slot = 0;
    uint32_t number = 0;

    LifeMark() = default;
    explicit LifeMark(const Living* living) {
        if (!living || living->slot == Living::kGone) return;
        if (!living->slot) GiveSlot(*living);
        slot = living->slot;
        number = slots[slot].number;
    }
    bool Alive() const { return number && slots[slot].number == number; }
    const Living* Who() const { return Alive() ? slots[slot].living : nullptr; }

private:
    friend class Living;
    struct Slot {
        const Living* living;
        uint32_t number;  // grows whenever the slot changes hands
    };
    static Slot* slots;
    static void GiveSlot(const Living& living);
};

// A reference without its type.
class AnyRef {
public:
    AnyRef() = default;
    AnyRef(void* target, const Living* living) : target(target), life(living) {}
    // It was made for something that has ended since.
    bool Lost() const { return target && !life.Alive(); }

protected:
    friend class World;
    void* target = nullptr;
    LifeMark life;
};

template <class T>
class Ref : public AnyRef {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : AnyRef(const_cast<std::remove_const_t<T>*>(target), target) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}

    // The object, or null when it is gone.
    T* Get() const { return target && life.Alive() ? static_cast<T*>(target) : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* found = Get();
        if (!found) MissingReference::Throw(TypeName<T>());
        return *found;
    }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
};

// A reference that a template may leave out.
template <class T>
class OptionalRef : public Ref<T> {
public:
    using Ref<T>::Ref;
    OptionalRef() = default;
    OptionalRef(const Ref<T>& other) : Ref<T>(other) {}
};

// A record that several owners hold as one and the same: in the hold, in a list and on the ship.
template <class T>
class Shared : public std::shared_ptr<T> {
public:
    using Target = T;
    using std::shared_ptr<T>::shared_ptr;
    Shared(const std::shared_ptr<T>& other) : std::shared_ptr<T>(other) {}
    Shared(std::shared_ptr<T>&& other) : std::shared_ptr<T>(std::move(other)) {}

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!this->get()) MissingReference::Throw(TypeName<T>());
        return *this->get();
    }
};

template <class T, class... Arguments>
Shared<T> Make(Arguments&&... arguments) {
    return std::make_shared<T>(std::forward<Arguments>(arguments)...);
}
