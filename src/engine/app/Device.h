// What the game asks the device it runs on. Device::Get() answers for this machine; a test puts a device of its own
// in its place (services/Service.h).
#pragma once

#include <memory>
#include <string>

#include "engine/services/Service.h"

class Device : public Service<Device> {
public:
    enum class Reach { None, Carrier, LocalNetwork };

    // What the system speaks, such as "de_AT.UTF-8", or several with colons between them, the preferred one first;
    // empty when it names none.
    virtual std::string Language() const;
    virtual float Dpi() const;

    // Names this device to the game server; the same in every run.
    virtual std::string Id() const;
    virtual std::string AppId() const;
    virtual std::string AppName() const;
    virtual std::string AppVersion() const;
    // The last address of the family among all network interfaces, or an empty text.
    virtual std::string Address(bool version6) const;
    virtual Reach Reachability() const;

    virtual void KeepAwake(bool awake);
    // How the system's own bars around the game are coloured (ARGB), and its name in the list of running programs. A
    // desk chooses such colours itself, so only the window's title changes.
    virtual void SetTheme(int primary, int dark, const std::string& label);
    // Opens an http, https or mailto address in the program that the player uses for it; false for any other.
    virtual bool OpenAddress(const std::string& address);
    // Keeps a text for the player to paste elsewhere; false when that is not possible.
    virtual bool Copy(const std::string& text);
    // Ends the game after this frame.
    virtual void Quit();

    // True when somebody sits in front of a window: then pages open and sound is heard.
    static bool HasPlayer();
    static std::unique_ptr<Device> Make();
};
