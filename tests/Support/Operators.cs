/*
 * Runs the user-defined operators of a type through reflection and compares each result with the
 * same sum on plain ints. The public Check goes through the operators and the number pairs. For
 * each, the private Check builds the operands with Make, invokes the operator, and asks Plain for
 * the expected answer.
 */
using System.Numerics;
using System.Reflection;

namespace Tarrowind.Tests;

/// <summary>Compares all operators of a type that wraps a number with those of the plain numbers.</summary>
internal static class Operators
{
    /// <summary>Whole and divisible, so that every kind of number agrees on the results.</summary>
    private static readonly (int Left, int Right)[] pairs = [(12, 3), (-12, 4), (5, 5)];

    public static void Check(Type type)
    {
        // Operators compile to public static methods named op_Addition, op_Equality and so on, so
        // the prefix finds them, conversions included.
        foreach (var method in type.GetMethods().Where(static method => method.Name.StartsWith("op_")))
            foreach (var (left, right) in pairs)
                Check(method, left, right);
    }

    private static void Check(MethodInfo method, int left, int right)
    {
        // Zip stops at the shorter list, so a unary operator or a conversion takes only the left
        // number.
        var operands = method.GetParameters().Zip([left, right], static (taken, value) => Make(taken.ParameterType, value));
        var result = method.Invoke(null, [.. operands])!;
        var expected = Plain(method.Name, left, right);
        // Boxed values of different types are never equal, so an int such as 12 - 3 = 9 is first
        // made into the operator's return type. Comparisons expect a bool, which is compared as it
        // is.
        Assert.True(result.Equals(expected is int number ? Make(method.ReturnType, number) : expected),
            $"{method} does not make {expected} of {left} and {right}.");
    }

    /// <summary>
    /// An operator without an arm here throws, so it can't pass untested.
    /// </summary>
    private static object Plain(string name, int left, int right) => name["op_".Length..] switch
    {
        "Implicit" or "Explicit" or "UnaryPlus" => left,
        "UnaryNegation" => -left,
        "Increment" => left + 1,
        "Decrement" => left - 1,
        "Addition" => left + right,
        "Subtraction" => left - right,
        "Multiply" => left * right,
        "Division" => left / right,
        "Equality" => left == right,
        "Inequality" => left != right,
        "LessThan" => left < right,
        "GreaterThan" => left > right,
        "LessThanOrEqual" => left <= right,
        "GreaterThanOrEqual" => left >= right,
        _ => throw new NotSupportedException(name),
    };

    /// <summary>Uses the constructor, as the conversions are themselves under test.</summary>
    private static object Make(Type type, int value) =>
        type.IsPrimitive ? Convert.ChangeType(value, type)
        : type == typeof(BigInteger) ? new BigInteger(value)
        : Construct(type.GetConstructors().Single(static made => made.GetParameters().Length == 1), value);

    /// <summary>
    /// Calls Make again for the parameter, so a wrapper around another wrapper is built from the
    /// inside out.
    /// </summary>
    private static object Construct(ConstructorInfo constructor, int value) =>
        constructor.Invoke([Make(constructor.GetParameters()[0].ParameterType, value)]);
}
