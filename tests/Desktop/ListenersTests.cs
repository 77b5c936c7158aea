using System.Reflection;
using System.Reflection.Emit;
using Nelvora.Core.Signals;

namespace Nelvora.Desktop.Tests;

public sealed class ListenersTests
{
    private static readonly Dictionary<short, OpCode> OpCodes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    /// <summary>The compiler can't see whether the method behind Listen fits: here every call in the game is looked at.</summary>
    [Fact]
    public void EveryListenerTakesWhatItsSignalTells()
    {
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var wrong = new List<string>();
        var calls = 0;
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll").Where(static file => !file.EndsWith(".Tests.dll", StringComparison.Ordinal)))
        {
            foreach (var method in Assembly.LoadFrom(file).GetTypes().SelectMany(static type => type.GetMethods(all).Cast<MethodBase>().Concat(type.GetConstructors(all))))
            {
                foreach (var (signal, handler) in CallsOfListen(method))
                {
                    calls++;
                    if (handler != typeof(Action<ISignal>) && !PayloadOf(signal).SequenceEqual(handler.GetMethod("Invoke")!.GetParameters().Select(static parameter => parameter.ParameterType)))
                        wrong.Add($"{method.DeclaringType}.{method.Name}: {signal.Name} doesn't call a {handler}");
                }
            }
        }
        Assert.Empty(wrong);
        Assert.NotEqual(0, calls);
    }

    /// <summary>Without the key of those signals that have one.</summary>
    private static Type[] PayloadOf(Type signal)
    {
        while (signal.BaseType != typeof(BaseSignal))
            signal = signal.BaseType!;
        return signal.Name.StartsWith("IdentitySignal", StringComparison.Ordinal) ? signal.GetGenericArguments()[1..] : signal.GetGenericArguments();
    }

    private static IEnumerable<(Type Signal, Type Handler)> CallsOfListen(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        Type? handler = null;
        for (var at = 0; at < code.Length;)
        {
            var operation = OpCodes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            at += operation.Size;
            if (operation.OperandType == OperandType.InlineMethod)
            {
                var called = method.Module.ResolveMethod(BitConverter.ToInt32(code, at), ArgumentsOf(method.DeclaringType), method.IsGenericMethod ? method.GetGenericArguments() : null);
                if (called is ConstructorInfo && typeof(Delegate).IsAssignableFrom(called.DeclaringType))
                    handler = called.DeclaringType;
                else if (called is { Name: "Listen", IsGenericMethod: true } && called.GetGenericArguments() is [{ IsGenericParameter: false } signal] && handler != null)
                    yield return (signal, handler);
            }
            at += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    private static Type[]? ArgumentsOf(Type? type) => type is { IsGenericType: true } ? type.GetGenericArguments() : null;
}
