#include "net/WWWServer.h"

static const Registered<WWWServer> registered;

std::string WWWServer::GetUserName() { return user_name; }

void WWWServer::SetUserName(const std::string& name) { user_name = name; }

void WWWServer::ReLogin() {}

void WWWServer::ReLoad() {}

void WWWServer::DoLogging(int, const std::string&) {}

void WWWServer::OnCreate() {}

void WWWServer::OnStart() {}

void WWWServer::OnEnable() {}

void WWWServer::OnDisable() {}

void WWWServer::OnQuit() { MonoSingleton::OnQuit(); }
