// A service that phones have and desks lack, behind one small interface. Adverts::Get() gives the one in use: the desk
// implementation, which behaves believably, until a test or a phone's build puts another in its place.
#pragma once

#include <functional>
#include <memory>

template <class T>
class Service {
public:
    virtual ~Service() = default;

    static T& Get() {
        if (!Current()) Current() = T::Make();
        return *Current();
    }
    // Null brings the desk implementation back, fresh.
    static void Replace(std::unique_ptr<T> other) { Current() = std::move(other); }

private:
    static std::unique_ptr<T>& Current() {
        static std::unique_ptr<T> current;
        return current;
    }
};

// Delayed answers of desk implementations. They come on the main thread, at the start of a frame.
class ServiceCalls {
public:
    static void After(float seconds, std::function<void()> call);
    static void Update(float frameSeconds);
    static void Clear();
};
