#pragma once
#include "platform/core/Ref.h"

#include <cstring>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>

template <class Signature> class Function;

namespace functionDetail {

/// Hands an argument to a parameter. A handler may name a more exact class than the caller does: then another class
/// at run time is a `TypeError`.
template <class Parameter, class Argument> decltype(auto) adapt(Argument& argument) {
    using P = std::remove_cvref_t<Parameter>;
    if constexpr (std::is_convertible_v<Argument&, Parameter>) {
        return static_cast<Parameter>(argument);
    } else if constexpr (requires { typename P::element_type; }) {
        return castTo<typename P::element_type>(argument);
    } else {
        auto* exact = dynamic_cast<std::remove_reference_t<Parameter>*>(&argument);
        if (!exact) throw TypeError("handler expects another class");
        return static_cast<Parameter>(*exact);
    }
}

template <class C, class Method> struct Bound {
    WeakRef<C> target;
    Ref<C> held; // only for hold()
    Method method;
};

template <class M> struct MethodTraits;
template <class R, class C, class... P> struct MethodTraits<R (C::*)(P...)> {
    template <class Target, class Method, class... A> static R call(Target& target, Method method, A&... arguments) {
        if constexpr (sizeof...(P) == 0)
            return (target.*method)();
        else
            return (target.*method)(adapt<P>(arguments)...);
    }
};
template <class R, class C, class... P> struct MethodTraits<R (C::*)(P...) const> : MethodTraits<R (C::*)(P...)> {};

} // namespace functionDetail

/// Calls a method of an object that it holds weakly: equal to every other bind of the same two. The method may take
/// no arguments, or a more exact class than the caller names.
template <class T, class C, class R, class... P>
requires std::is_base_of_v<C, T> functionDetail::Bound<T, R (C::*)(P...)> bind(T* object, R (C::*method)(P...)) {
    return {Ref<T>(object), {}, method};
}
template <class T, class C, class R, class... P>
requires std::is_base_of_v<C, T> functionDetail::Bound<T, R (C::*)(P...)> bind(const Ref<T>& object,
                                                                               R (C::*method)(P...)) {
    return {object, {}, method};
}
/// Equal to that bind, but keeps the object alive: for a receiver that nobody else keeps.
template <class T, class C, class R, class... P>
requires std::is_base_of_v<C, T> functionDetail::Bound<T, R (C::*)(P...)> hold(T* object, R (C::*method)(P...)) {
    return {Ref<T>(object), Ref<T>(object), method};
}
template <class T, class C, class R, class... P>
requires std::is_base_of_v<C, T> functionDetail::Bound<T, R (C::*)(P...)> hold(const Ref<T>& object,
                                                                               R (C::*method)(P...)) {
    return {object, object, method};
}

template <class Lambda> struct Guarded {
    WeakRef<Object> owner;
    Lambda body;
};
/// A lambda that does nothing once its object is gone. Equal to its copies only.
template <class T, class Lambda> Guarded<std::decay_t<Lambda>> guarded(T* owner, Lambda&& body) {
    return {Ref<T>(owner), std::forward<Lambda>(body)};
}
template <class T, class Lambda> Guarded<std::decay_t<Lambda>> guarded(const Ref<T>& owner, Lambda&& body) {
    return {Ref<Object>(owner.object()), std::forward<Lambda>(body)};
}

/// A callback that can be compared, so that "add the same handler once" and "remove this handler" work. A call to an
/// empty one, or to one whose target is gone, does nothing and gives `R{}`. A call keeps its target alive until it
/// returns.
template <class R, class... A> class Function<R(A...)> {
    struct Callee : Object {
        virtual R call(A... arguments) = 0;
        virtual bool alive() const { return true; }
        virtual bool equals(const Callee&) const { return false; }
    };

public:
    Function() = default;
    Function(std::nullptr_t) {}
    template <class C, class M>
    Function(functionDetail::Bound<C, M> bound) : callee_(make<Method<C, M>>(std::move(bound))) {}
    template <class L> Function(Guarded<L> guarded) : callee_(make<GuardedBody<L>>(std::move(guarded))) {}
    template <class L>
    requires(!std::is_same_v<std::decay_t<L>, Function> && std::is_invocable_r_v<R, std::decay_t<L>&, A...>)
        Function(L&& body)
        : callee_(make<Body<std::decay_t<L>>>(std::forward<L>(body))) {}
    /// A body that takes no arguments serves every signature.
    template <class L>
    requires(!std::is_same_v<std::decay_t<L>, Function> && sizeof...(A) > 0 &&
             !std::is_invocable_v<std::decay_t<L>&, A...> && std::is_invocable_r_v<R, std::decay_t<L>&>)
        Function(L&& body)
        : Function([body = std::forward<L>(body)](A...) mutable -> R { return body(); }) {}

    R operator()(A... arguments) const {
        Ref<Callee> callee = callee_;
        if (!callee) return R();
        return callee->call(std::forward<A>(arguments)...);
    }

    /// Whether a call would reach anything.
    explicit operator bool() const { return callee_ && callee_->alive(); }
    bool operator==(const Function& other) const {
        if (callee_ == other.callee_) return true;
        return callee_ && other.callee_ && callee_->equals(*other.callee_);
    }

private:
    template <class C, class M> struct Method : Callee {
        explicit Method(functionDetail::Bound<C, M> bound) : bound_(std::move(bound)) {}
        R call(A... arguments) override {
            Ref<C> target = bound_.target.lock();
            if (!target) return R();
            return static_cast<R>(functionDetail::MethodTraits<M>::call(*target, bound_.method, arguments...));
        }
        bool alive() const override { return bound_.target.alive(); }
        bool equals(const Callee& other) const override {
            auto* same = dynamic_cast<const Method*>(&other);
            return same && same->bound_.target == bound_.target && same->bound_.method == bound_.method;
        }
        functionDetail::Bound<C, M> bound_;
    };
    template <class L> struct GuardedBody : Callee {
        explicit GuardedBody(Guarded<L> guarded) : guarded_(std::move(guarded)) {}
        R call(A... arguments) override {
            Ref<Object> owner = guarded_.owner.lock();
            if (!owner) return R();
            if constexpr (std::is_invocable_v<L&, A...>)
                return guarded_.body(std::forward<A>(arguments)...);
            else
                return guarded_.body();
        }
        bool alive() const override { return guarded_.owner.alive(); }
        Guarded<L> guarded_;
    };
    template <class L> struct Body : Callee {
        explicit Body(L body) : body_(std::move(body)) {}
        R call(A... arguments) override { return static_cast<R>(body_(std::forward<A>(arguments)...)); }
        L body_;
    };

    Ref<Callee> callee_;
};
