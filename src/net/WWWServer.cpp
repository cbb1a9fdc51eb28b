#include "net/WWWServer.h"

#include "core/PublicFunc.h"

static const Registered<WWWServer> registered;

std::string WWWServer::GetUserName() {
    const bool unnamed = user_name.empty() || user_name.find('#') != std::string::npos;
    return unnamed ? PublicFunc::instance()->GetUserDefaultName() : user_name;
}

void WWWServer::SetUserName(const std::string& name) { user_name = name; }

void WWWServer::ReLogin() {}

void WWWServer::ReLoad() {}

void WWWServer::DoLogging(int, const std::string&) {}

void WWWServer::OnCreate() {}

void WWWServer::OnStart() {}

void WWWServer::OnEnable() {}

void WWWServer::OnDisable() {}

void WWWServer::OnQuit() { MonoSingleton::OnQuit(); }
