// What the client tells the server about itself.
#pragma once

inline constexpr int kAppVersion = 1162;
inline constexpr int kSystemAndroid = 1, kSystemIos = 2;
inline constexpr int kAppSystem = kSystemAndroid;
