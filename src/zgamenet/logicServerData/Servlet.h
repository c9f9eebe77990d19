#pragma once

namespace qm {

/// The servlet that a message class names, whatever it calls the member: `servletOf<CreateRoom>()`. Servlets whose
/// request has no class of its own stand as texts where they are posted.
template <class T>
constexpr const char* servletOf() {
    if constexpr (requires { T::serverletName; }) return T::serverletName;
    else if constexpr (requires { T::servletName; }) return T::servletName;
    else if constexpr (requires { T::serlvetName; }) return T::serlvetName;
    else if constexpr (requires { T::serveletName; }) return T::serveletName;
    else if constexpr (requires { T::servlet; }) return T::servlet;
    else return T::NAME;
}

} // namespace qm
