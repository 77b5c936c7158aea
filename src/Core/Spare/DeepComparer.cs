/*
 * Compares two values by walking through both in step with reflection. The private Compare settles
 * nulls, types and simple values, then leaves sequences to Walk and takes other objects field by
 * field from FieldsOf. Both ways lead back to Compare for the parts, and the first difference ends
 * the work. One set of visited pairs is shared by the whole walk.
 */
using System.Collections;
using System.Reflection;

namespace Nelvora.Core.Foundation;

/// <summary>Whether two values have the same structure all the way down.</summary>
public static class DeepComparer
{
    public static bool Compare<T>(T obj1, T obj2) => Compare(obj1, obj2, new HashSet<(object, object)>(PairComparer.Instance));

    private static bool Compare(object? a, object? b, HashSet<(object, object)> known)
    {
        if (a == null || b == null)
            return a == null && b == null;
        var type = a.GetType();
        // Runtime types must match exactly: a boxed int 1 and a long 1 differ.
        if (type != b.GetType())
            return false;
        // Primitives must end here. An int holds a field that is itself an int, so going by fields
        // would never stop.
        if (type.IsPrimitive || type.IsEnum || a is string or decimal)
            return a.Equals(b);
        // A circle comes back to a pair that is being compared already.
        if (!type.IsValueType && !known.Add((a, b)))
            return true;
        // Arrays are sequences too, so their case comes first and can reject unequal lengths
        // early. Sequences are judged by their elements in order, not by their fields.
        return a switch
        {
            Array one => ((Array)b).Length == one.Length && Walk(one, (Array)b, known),
            IEnumerable one => Walk(one, (IEnumerable)b, known),
            _ => FieldsOf(type).All(field => Compare(field.GetValue(a), field.GetValue(b), known)),
        };
    }

    private static bool Walk(IEnumerable a, IEnumerable b, HashSet<(object, object)> known)
    {
        var (first, second) = (a.GetEnumerator(), b.GetEnumerator());
        while (true)
        {
            // Both must advance in each round. With two elements against three, the third round
            // gives false and true, so they differ.
            var (hasFirst, hasSecond) = (first.MoveNext(), second.MoveNext());
            if (!hasFirst || !hasSecond)
                return hasFirst == hasSecond;
            if (!Compare(first.Current, second.Current, known))
                return false;
        }
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        // Reflection doesn't return a base class's private fields for a derived type, so each
        // level is asked for its own; DeclaredOnly keeps inherited ones from coming twice.
        for (var level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                yield return field;
        }
    }

    private sealed class PairComparer : IEqualityComparer<(object, object)>
    {
        public static readonly PairComparer Instance = new();
        public bool Equals((object, object) x, (object, object) y) => ReferenceEquals(x.Item1, y.Item1) && ReferenceEquals(x.Item2, y.Item2);
        /// <summary>
        /// Hashes by identity to match Equals, whatever GetHashCode the objects define themselves.
        /// </summary>
        public int GetHashCode((object, object) pair) =>
            HashCode.Combine(
                System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(pair.Item1),
                System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(pair.Item2));
    }
}
