// Settings and marks that outlive the run: 32-bit integers and texts under keys, the empty key included. They lie in
// one file of the documents folder that only its owner can read. Changes reach it with Save.
#pragma once

#include <string>
#include <string_view>

class Preferences {
public:
    // The default when the key is absent or holds the other type.
    static int GetInt(const std::string& key, int otherwise = 0);
    static std::string GetText(const std::string& key, std::string_view otherwise = {});
    static void SetInt(const std::string& key, int value);
    static void SetText(const std::string& key, std::string_view value);
    static bool Has(const std::string& key);

    static void Save();  // returns at once; the end of the program waits for the file
    // Waits for the file, and reads it anew at the next use; what was not saved is lost. After the documents folder has
    // changed.
    static void Forget();
};
