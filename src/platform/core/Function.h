#pragma once
#include "platform/core/Ref.h"

#include <concepts>
#include <type_traits>
#include <typeinfo>
#include <utility>

template <class Signature>
class Function;

namespace functionDetail {

/// Whether a handler's parameter names a more exact class than its caller gives.
template <class Parameter, class Argument>
consteval bool moreExact() {
    using P = std::remove_cvref_t<Parameter>;
    using A = std::remove_cvref_t<Argument>;
    if constexpr (requires {
                      typename P::element_type;
                      typename A::element_type;
                  })
        return std::is_base_of_v<typename A::element_type, typename P::element_type>;
    else return std::is_base_of_v<A, P>;
}

/// Hands an argument to a parameter. Of a more exact class than the argument's own, it is tested: a `TypeError` when
/// the object is of another one.
template <class Parameter, class Argument>
decltype(auto) adapt(Argument& argument) {
    using P = std::remove_cvref_t<Parameter>;
    if constexpr (std::is_convertible_v<Argument&, Parameter>) {
        constexpr bool same = std::is_convertible_v<Argument*, std::remove_reference_t<Parameter>*>;
        using Result = std::conditional_t<same, Parameter, P>; // what a conversion made must outlast this call
        return static_cast<Result>(argument);
    } else if constexpr (requires { typename P::element_type; }) {
        return castTo<typename P::element_type>(argument);
    } else {
        auto* exact = dynamic_cast<std::remove_reference_t<Parameter>*>(&argument);
        if (!exact) throw TypeError("handler expects another class");
        return static_cast<Parameter>(*exact);
    }
}

/// The parameters of a method or a lambda: none at all serve every caller.
template <class F>
struct Parameters;
template <class R, class... P>
struct Parameters<R(P...)> {
    template <class... A>
    static consteval bool take() {
        if constexpr (sizeof...(P) == sizeof...(A))
            return (... && (std::is_convertible_v<std::remove_reference_t<A>&, P> || moreExact<P, A>()));
        else return sizeof...(P) == 0;
    }
    template <class Target, class Method, class... A>
    static R call(Target& target, Method method, A&... arguments) {
        if constexpr (sizeof...(P) == 0) return (target.*method)();
        else return (target.*method)(adapt<P>(arguments)...);
    }
};
template <class R, class... P>
struct Parameters<R(P...) const> : Parameters<R(P...)> {};
template <class R, class... P>
struct Parameters<R(P...) noexcept> : Parameters<R(P...)> {};
template <class R, class... P>
struct Parameters<R(P...) const noexcept> : Parameters<R(P...)> {};
template <class F, class C>
Parameters<F> parametersOf(F C::*);

template <class L, class... A>
consteval bool callable() {
    if constexpr (std::is_invocable_v<L&, A...>) return true;
    else if constexpr (requires { &L::operator(); })
        return decltype(parametersOf(&L::operator()))::template take<A...>();
    else return false;
}
template <class R, class... A, class L>
R callBody(L& body, A&... arguments) {
    if constexpr (std::is_invocable_v<L&, A...>) return static_cast<R>(body(std::forward<A>(arguments)...));
    else return static_cast<R>(decltype(parametersOf(&L::operator()))::call(body, &L::operator(), arguments...));
}

template <class C, class F>
struct Bound {
    WeakRef<C> target;
    Ref<C> held; // only for hold()
    F C::* method;
};
template <class L>
struct Body : Object {
    explicit Body(L lambda) : lambda(std::move(lambda)) {}
    L lambda;
};
template <class L>
struct Guarded {
    WeakRef<Object> owner;
    Ref<Body<L>> body;
};

} // namespace functionDetail

/// Calls a method of an object that it holds weakly: equal to every other bind of the same two. The method may take
/// no arguments, or a more exact class than the caller names.
template <class T, class F, class C>
    requires std::is_base_of_v<C, T>
functionDetail::Bound<C, F> bind(Ref<T> object, F C::* method) {
    return {Ref<C>(object), {}, method};
}
template <class T, class F, class C>
    requires std::is_base_of_v<C, T>
functionDetail::Bound<C, F> bind(T* object, F C::* method) {
    return bind(Ref<T>(object), method);
}

/// Equal to that bind, but keeps the object alive: for a receiver that nobody else keeps.
template <class T, class F, class C>
    requires std::is_base_of_v<C, T>
functionDetail::Bound<C, F> hold(Ref<T> object, F C::* method) {
    return {Ref<C>(object), object, method};
}
template <class T, class F, class C>
    requires std::is_base_of_v<C, T>
functionDetail::Bound<C, F> hold(T* object, F C::* method) {
    return hold(Ref<T>(object), method);
}

/// A lambda that does nothing once its object is gone. Equal to its copies only.
template <class T, class L>
functionDetail::Guarded<std::decay_t<L>> guarded(const Ref<T>& owner, L&& lambda) {
    using Body = functionDetail::Body<std::decay_t<L>>;
    return {Ref<Object>(owner.object()), make<Body>(std::forward<L>(lambda))};
}
template <class T, class L>
functionDetail::Guarded<std::decay_t<L>> guarded(T* owner, L&& lambda) {
    return guarded(Ref<T>(owner), std::forward<L>(lambda));
}

/// A callback that can be compared, so that "add the same handler once" and "remove this handler" work. A call to an
/// empty one, or to one whose target is gone, does nothing and gives `R{}`. A call keeps its target alive until it
/// returns.
template <class R, class... A>
class Function<R(A...)> {
    struct Callee : Object {
        virtual R call(A... arguments) = 0;
        virtual bool alive() const = 0;
        virtual bool equals(const Callee& other) const = 0;
    };

public:
    Function() = default;
    Function(std::nullptr_t) {}
    template <class C, class F>
    Function(functionDetail::Bound<C, F> bound) : callee_(make<BoundCallee<C, F>>(std::move(bound))) {}
    template <class L>
    Function(functionDetail::Guarded<L> guarded) : callee_(make<GuardedCallee<L>>(std::move(guarded))) {}
    /// A lambda, a function, or a `Function` of another signature.
    template <class L>
        requires(!std::is_same_v<std::decay_t<L>, Function> && functionDetail::callable<std::decay_t<L>, A...>())
    Function(L&& lambda) : callee_(make<PlainCallee<std::decay_t<L>>>(std::forward<L>(lambda))) {}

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
    template <class C, class F>
    struct BoundCallee : Callee {
        explicit BoundCallee(functionDetail::Bound<C, F> bound) : bound(std::move(bound)) {}
        R call(A... arguments) override {
            Ref<C> target = bound.target.lock();
            if (!target) return R();
            return static_cast<R>(functionDetail::Parameters<F>::call(*target, bound.method, arguments...));
        }
        bool alive() const override { return bound.target.alive(); }
        bool equals(const Callee& other) const override {
            auto* same = dynamic_cast<const BoundCallee*>(&other);
            return same && same->bound.target == bound.target && same->bound.method == bound.method;
        }
        functionDetail::Bound<C, F> bound;
    };
    template <class L>
    struct GuardedCallee : Callee {
        explicit GuardedCallee(functionDetail::Guarded<L> guarded) : guarded(std::move(guarded)) {}
        R call(A... arguments) override {
            Ref<Object> owner = guarded.owner.lock();
            if (!owner) return R();
            return functionDetail::callBody<R, A...>(guarded.body->lambda, arguments...);
        }
        bool alive() const override { return guarded.owner.alive(); }
        bool equals(const Callee& other) const override {
            auto* same = dynamic_cast<const GuardedCallee*>(&other);
            return same && same->guarded.body == guarded.body;
        }
        functionDetail::Guarded<L> guarded;
    };
    template <class L>
    struct PlainCallee : Callee {
        explicit PlainCallee(L lambda) : lambda(std::move(lambda)) {}
        R call(A... arguments) override { return functionDetail::callBody<R, A...>(lambda, arguments...); }
        bool alive() const override {
            if constexpr (std::is_constructible_v<bool, const L&>) return static_cast<bool>(lambda);
            else return true;
        }
        bool equals(const Callee& other) const override {
            if constexpr (std::equality_comparable<L>) {
                auto* same = dynamic_cast<const PlainCallee*>(&other);
                return same && same->lambda == lambda;
            } else {
                return false;
            }
        }
        L lambda;
    };

    Ref<Callee> callee_;
};
