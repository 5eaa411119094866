#pragma once

// A name for an object that only registers something: static const NamedComponent<WeaponShovel> ADDED;
// It is different at each use, so that several source files can be compiled as one.
#define ADDED ADDED_WITH(__COUNTER__)
#define ADDED_WITH(number) ADDED_AS(number)
#define ADDED_AS(number) added##number

// FOR_EACH(F, first, a, b, c) gives F(first, a) F(first, b) F(first, c), for up to some 300 items.
#define FOR_EACH_PARENTHESES ()
#define FOR_EACH_EXPAND(...) FOR_EACH_EXPAND4(FOR_EACH_EXPAND4(FOR_EACH_EXPAND4(FOR_EACH_EXPAND4(__VA_ARGS__))))
#define FOR_EACH_EXPAND4(...) FOR_EACH_EXPAND3(FOR_EACH_EXPAND3(FOR_EACH_EXPAND3(FOR_EACH_EXPAND3(__VA_ARGS__))))
#define FOR_EACH_EXPAND3(...) FOR_EACH_EXPAND2(FOR_EACH_EXPAND2(FOR_EACH_EXPAND2(FOR_EACH_EXPAND2(__VA_ARGS__))))
#define FOR_EACH_EXPAND2(...) FOR_EACH_EXPAND1(FOR_EACH_EXPAND1(FOR_EACH_EXPAND1(FOR_EACH_EXPAND1(__VA_ARGS__))))
#define FOR_EACH_EXPAND1(...) __VA_ARGS__

#define FOR_EACH(F, first, ...) __VA_OPT__(FOR_EACH_EXPAND(FOR_EACH_STEP(F, first, __VA_ARGS__)))
#define FOR_EACH_STEP(F, first, item, ...)                                                                             \
    F(first, item) __VA_OPT__(FOR_EACH_AGAIN FOR_EACH_PARENTHESES(F, first, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_STEP
