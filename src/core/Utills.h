// Small helpers of all screens: the client's clock, how durations and numbers are shown, amounts that count up, and how
// buttons are bound.
#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>

#include "engine/objects/Object.h"

class Button;
struct GeneralLUTParts;

class Utills {
public:
    // Whole seconds since 1970, in UTC.
    static int64_t GetTimeStamp();
    // The largest one or two units: "2 h 5 min".
    static std::string GetTime(int64_t seconds);
    // For logs and lists, never in seconds.
    static std::string GetTimeMinute(int64_t seconds);
    // "01:02:05"
    static std::string GetTime2(int64_t seconds);
    static int64_t GetItctConstructTime(const GeneralLUTParts& study, const GeneralLUTParts& production);

    static std::string GetComma1000(int value);
    static std::string GetComma1000(int64_t value);
    // One step of an amount that counts towards its target, the leading digits first; false when it has arrived.
    static bool ChangeValue(int& shown, int target);
    static bool ChangeValue(int64_t& shown, int64_t target);

    // Takes all handlers off the button, then adds this one and the click sound, or a sound of its own.
    static void AddButtonEvent(Ref<Button> button, std::function<void()> handler, std::function<void()> sound = {},
                               bool clickSound = true);

    static Vec3 GetWorldpositionFromUIposion(Vec3 screen);
    static float GetPosYWithTwoVector(Vec3 a, Vec3 b, float x);
    static float GetPosXWithTwoVector(Vec3 a, Vec3 b, float y);

    // Copies the FIELDS that have the same name and type in both.
    template <class To, class From>
    static void DuckCopyShallow(To& destination, const From& source) {
        CopyFields(&destination, TypeInfo::Of<To>(), &source, TypeInfo::Of<From>());
    }

    // Nothing calls these at present.
    static std::string GetTimeMinuteENG(int64_t seconds);
    // "Canvas/UIPanel/Main"
    static std::string GetObjectPath(const Object& object);
    // Adds a component of the same class, with the same FIELDS.
    static Ref<Component> CopyComponent(const Component& original, Object& destination);
    static std::string GetComma1000(float value);
    static std::string SetRichText(const std::string& message, int size, const std::string& colour);
    // The heading in degrees, 0 to 360, from the first point to the second.
    static float RotationInterceptor(Vec3 from, Vec3 to);
    static float lerp(float p1, float p2, float d) { return (1 - d) * p1 + d * p2; }
    static float GetSqrDistans(Vec2 a, Vec2 b);
    // Where a line meets a circle: 0, 1 or 2 points.
    static int GetIntersection(Vec2 centre, float radius, Vec2 from, Vec2 to, std::array<Vec2, 2>& points);
    static void CopyArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list);
    static void AddArrayToList(std::span<const Ref<Object>> array, List<Ref<Object>>& list);
    // On the object and below it, hidden ones too.
    template <class T>
    static void GetChild(List<Ref<T>>& list, const Object& object) {
        list = object.GetAllInChildren<T>(Hidden::Include);
    }
    template <class T>
    static void Reverse(List<T>& list) {
        std::ranges::reverse(list);
    }
    // Recorded movements, as texts in assets/AnimationTxt. Only developers write there: without that folder nothing is
    // written.
    static std::string ReadFile(const std::string& name);                     // a copy's name stands for its template's
    static void WriteFile(const std::string& name, const std::string& line);  // appends
    static void ClearFile(const std::string& name);
    // The last address of the family among all network interfaces; empty when there is none.
    static std::string GetIP(bool version6);

private:
    static void CopyFields(void* to, const TypeInfo& toType, const void* from, const TypeInfo& fromType);
};
