/*
 * Finds what a method uses by walking through the bytes of its IL. Tokens steps from instruction
 * to instruction and yields the metadata tokens of members, and NamedIn lets the method's module
 * turn each into a member. The walk must know the exact size of each operand, or it would take
 * data for instructions.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Nelvora.Desktop.Tests.House;

/// <summary>Reads the compiled code of methods.</summary>
internal static class CompiledCode
{
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes)
        .GetFields()
        .Select(field => (OpCode)field.GetValue(null)!)
        .ToDictionary(code => code.Value);

    /// <summary>Returns the types, methods and fields that a method uses, in order. Empty for a method without code.</summary>
    public static IEnumerable<MemberInfo> NamedIn(MethodBase method)
    {
        // Tokens in generic code can stand for a T, which only resolves with these arguments. A
        // constructor has none of its own, and asking it for them would throw.
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var arguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        return Tokens(method.GetMethodBody()?.GetILAsByteArray() ?? [])
            .Select(token => method.Module.ResolveMember(token, typeArguments, arguments)!);
    }

    private static IEnumerable<int> Tokens(byte[] code)
    {
        for (var at = 0; at < code.Length;)
        {
            // 0xFE begins an instruction of two bytes: FE 01 becomes 0xFE01, the form in which
            // OpCode.Value holds it.
            var value = code[at++] is var first && first == 0xFE ? (short)(0xFE00 | code[at++]) : first;
            var operand = Codes[value].OperandType;
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return BitConverter.ToInt32(code, at);
            // A switch has a count and then 4 bytes for each target, so 3 targets take 16 bytes.
            at += operand switch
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
}
