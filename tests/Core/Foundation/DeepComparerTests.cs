/*
 * Tests deep equality of nested collections and of objects that refer to themselves.
 */
using Nelvora.Core.Foundation;

namespace Nelvora.Core.Tests.Foundation;

public class DeepComparerTests
{
    /// <summary>
    /// Order, length and collection type count: an array differs from a list with the same numbers.
    /// </summary>
    public static TheoryData<object?, object?, bool> Pairs => new()
    {
        { null, null, true },
        { new[] { 1, 2 }, new[] { 1, 2 }, true },
        { new[] { 1, 2 }, new[] { 1, 2, 3 }, false },
        { new[] { 1, 2 }, new List<int> { 1, 2 }, false },
        { new List<string> { "a", "b" }, new List<string> { "b", "a" }, false },
        { new Dictionary<string, int[]> { ["a"] = [1] }, new Dictionary<string, int[]> { ["a"] = [1] }, true },
    };

    [Theory]
    [MemberData(nameof(Pairs))]
    public void StructuresAreEqualAllTheWayDown(object? a, object? b, bool equal) => Assert.Equal(equal, DeepComparer.Compare(a, b));

    [Fact]
    public void CirclesEnd()
    {
        // Each node points to itself, so a comparison without memory of visited pairs would never
        // end.
        var (a, b) = (new Node { Value = 1 }, new Node { Value = 1 });
        (a.Next, b.Next) = (a, b);
        Assert.True(DeepComparer.Compare(a, b));
        // Now the difference lies one step inside the circle, 1 against 2.
        b.Next = new Node { Value = 2, Next = b };
        Assert.False(DeepComparer.Compare(a, b));
    }

    private sealed class Node
    {
        public int Value;
        public Node? Next;
    }
}
