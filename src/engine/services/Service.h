// A service that phones have and desks lack, behind one small interface. Adverts::Get() gives the one in use: the desk
// implementation, which behaves believably, until a test or a phone's build puts another in its place.
#pragma once

#include <functional>
#include <memory>
#include <typeindex>

class AnyService {
public:
    AnyService() = default;
    AnyService(const AnyService&) = delete;
    virtual ~AnyService() = default;

protected:
    // A delayed answer. It comes on the main thread, at the start of a later frame, unless the service is gone by then.
    void After(float seconds, std::function<void()> answer);
    static std::unique_ptr<AnyService>& Current(std::type_index kind);

private:
    std::shared_ptr<char> life = std::make_shared<char>();
};

template <class T>
class Service : public AnyService {
public:
    static T& Get() {
        auto& current = Current(typeid(T));
        if (!current) current = T::Make();
        return static_cast<T&>(*current);
    }
    // Null brings a fresh desk implementation.
    static void Replace(std::unique_ptr<T> other) { Current(typeid(T)) = std::move(other); }
};

class Services {
public:
    // Once a frame: gives the answers that are due.
    static void Update(float frameSeconds);
    // Every service starts anew at its next use.
    static void Close();
};
