/*
 * Searches the methods and constructors in the compiled Nelvora assemblies beside the tests for
 * calls of the generic Listen, and compares the delegate passed with the signal's payload.
 * CallsOfListen turns a method body into pairs of signal and delegate type, and PayloadOf gives
 * the parameter types to expect. Mismatches are collected first, so that one run reports them
 * together.
 */
using System.Reflection;
using Nelvora.Core.Signals;
using Nelvora.Desktop.Tests.House;

namespace Nelvora.Desktop.Tests;

public sealed class ListenersTests
{
    /// <summary>The compiler can't check the methods that are passed to Listen. So this checks every call in the game.</summary>
    [Fact]
    public void EveryListenerTakesWhatItsSignalTells()
    {
        // DeclaredOnly keeps an inherited method from being checked again for each derived type.
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic
            | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var wrong = new List<string>();
        var calls = 0;
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll")
            .Where(static file => !file.EndsWith(".Tests.dll", StringComparison.Ordinal)))
        {
            foreach (var method in Assembly.LoadFrom(file)
                .GetTypes()
                .SelectMany(static type => type.GetMethods(all).Cast<MethodBase>().Concat(type.GetConstructors(all))))
            {
                foreach (var (signal, handler) in CallsOfListen(method))
                {
                    calls++;
                    // An Action<ISignal> fits whatever the payload is. Otherwise number, order and
                    // exact types must agree: a payload of int and string needs a delegate that
                    // takes int and string.
                    if (handler != typeof(Action<ISignal>)
                        && !PayloadOf(signal)
                            .SequenceEqual(handler.GetMethod("Invoke")!.GetParameters().Select(static parameter => parameter.ParameterType)))
                        wrong.Add($"{method.DeclaringType}.{method.Name}: {signal.Name} doesn't call a {handler}");
                }
            }
        }
        Assert.Empty(wrong);
        // If no call were recognised, the list of mistakes would be empty too.
        Assert.NotEqual(0, calls);
    }

    /// <summary>Leaves out the key that some signals have.</summary>
    private static Type[] PayloadOf(Type signal)
    {
        // The type arguments are read from the class directly below BaseSignal, so a signal that
        // merely inherits from a generic one is climbed first. The type has to derive from
        // BaseSignal, or the climb runs out of base types.
        while (signal.BaseType != typeof(BaseSignal))
            signal = signal.BaseType!;
        return signal.Name.StartsWith("IdentitySignal", StringComparison.Ordinal) ? signal.GetGenericArguments()[1..] : signal.GetGenericArguments();
    }

    private static IEnumerable<(Type Signal, Type Handler)> CallsOfListen(MethodBase method)
    {
        // Arguments are evaluated before the call, so the delegate constructed last is taken as
        // the handler. This relies on NamedIn keeping the order of the code.
        Type? handler = null;
        foreach (var called in CompiledCode.NamedIn(method).OfType<MethodBase>())
        {
            // A Listen whose signal is still a type parameter is passed over, because its payload
            // isn't known there.
            if (called is ConstructorInfo && typeof(Delegate).IsAssignableFrom(called.DeclaringType))
                handler = called.DeclaringType;
            else if (called is { Name: "Listen", IsGenericMethod: true }
                && called.GetGenericArguments() is [{ IsGenericParameter: false } signal]
                && handler != null)
                yield return (signal, handler);
        }
    }
}
