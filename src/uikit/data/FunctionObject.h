#pragma once
#include "platform/data/Record.h"

namespace qm {

/// A callback with its arguments. Copies share both, and a `Value` can hold it.
///
///     btnBuy->clickHandler = bind(this, &ShopView::onBuy);         // void onBuy()
///     btnNext->clickHandler = {bind(this, &ShopView::onPage), 1};  // void onPage(int step)
class FunctionObject {
    struct Call : Object {
        Function<void(const List<Value>&)> fun;
        List<Value> params;
    };

public:
    FunctionObject() = default;
    FunctionObject(std::nullptr_t) {}
    template <class F, class... A>
        requires(!std::is_same_v<F, FunctionObject> && !std::is_same_v<F, Value>)
    FunctionObject(F fun, const A&... params) : call_(make<Call>()) {
        call_->fun = caller(std::move(fun));
        call_->params = List<Value>{Value(params)...};
    }
    /// Takes the callback out of a notification's value; empty if there is none in it.
    explicit FunctionObject(const Value& value) : call_(value.as<Call>()) {}
    operator Value() const { return Value(call_); }

    /// Calls the callback with the current `params`. Does nothing if there is no callback.
    void execuse() const {
        if (Ref<Call> call = call_) call->fun(call->params);
    }
    /// The arguments. Changes to this list apply to the next call.
    List<Value> params() const { return call_ ? call_->params : List<Value>(); }
    void destory() {
        if (call_) call_->fun = nullptr, call_->params = {};
    }
    explicit operator bool() const { return call_ && call_->fun; }

private:
    using Caller = Function<void(const List<Value>&)>;

    template <class T>
    static T argument(const List<Value>& params, int index) {
        T value{};
        recordDetail::Convert<T>::set(value, params.get(index));
        return value;
    }
    template <class... P>
    static Caller spread(Function<void(P...)> fun) {
        return spread(std::move(fun), std::index_sequence_for<P...>());
    }
    template <class... P, size_t... I>
    static Caller spread(Function<void(P...)> fun, std::index_sequence<I...>) {
        if constexpr (sizeof...(P) == 0) return [fun](const List<Value>&) { fun(); };
        else return [fun](const List<Value>& params) { fun(argument<P>(params, static_cast<int>(I))...); };
    }

    // F is the type of a method or lambda. `Plain<F>::Type` is a `Function` that takes the same parameters by value.
    template <class F>
    struct Plain;
    template <class R, class... P>
    struct Plain<R(P...)> {
        using Type = Function<void(std::remove_cvref_t<P>...)>;
    };
    template <class R, class... P>
    struct Plain<R(P...) const> : Plain<R(P...)> {};
    template <class F, class C>
    static typename Plain<F>::Type signatureOf(F C::*);

    template <class C, class F>
    static Caller caller(functionDetail::Bound<C, F> bound) {
        return spread(typename Plain<F>::Type(std::move(bound)));
    }
    template <class L>
    static Caller caller(functionDetail::Guarded<L> guarded) {
        return spread(decltype(signatureOf(&L::operator()))(std::move(guarded)));
    }
    template <class... P>
    static Caller caller(Function<void(P...)> fun) {
        return spread(std::move(fun));
    }
    template <class L>
        requires requires { &L::operator(); }
    static Caller caller(L lambda) {
        return spread(decltype(signatureOf(&L::operator()))(std::move(lambda)));
    }

    Ref<Call> call_;
};

} // namespace qm
