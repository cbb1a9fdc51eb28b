// Asks a server as any program on this machine can, without the game: a form is posted, else the address is read.
#pragma once

#include <curl/curl.h>

#include "engine/app/Http.h"

// Makes one blocking request through libcurl, with a handle of its own for each call, and returns
// the status with the collected body.
struct Fetched {
    int status = 0;  // 0 when no answer came
    std::string body;
};

inline Fetched Fetch(const std::string& url, const Http::Fields& form = {},
                     const std::vector<std::string>& headers = {}) {
    Fetched answer;
    std::string text;
    for (const auto& [name, value] : form)
        text += (text.empty() ? "" : "&") + Http::Escape(name) + "=" + Http::Escape(value);
    curl_slist* list = nullptr;
    for (const std::string& header : headers) list = curl_slist_append(list, header.c_str());
    CURL* const handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, url.c_str());
    // An empty proxy makes libcurl ignore proxy settings in the environment, so that the address
    // is reached directly.
    curl_easy_setopt(handle, CURLOPT_PROXY, "");
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, 30L);
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, list);
    // libcurl keeps only the pointer, so text must outlive the transfer.
    if (!form.empty()) curl_easy_setopt(handle, CURLOPT_POSTFIELDS, text.c_str());
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &answer.body);
    // The plus turns the lambda into a plain function pointer, which a variadic call needs.
    // Returning fewer bytes than came would abort the transfer.
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, std::string* body) {
            body->append(bytes, count);
            return count;
        });
    long status = 0;
    // A transfer that breaks off leaves status 0, though body may hold what had arrived.
    if (curl_easy_perform(handle) == CURLE_OK) curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    answer.status = static_cast<int>(status);
    curl_easy_cleanup(handle);
    curl_slist_free_all(list);
    return answer;
}
