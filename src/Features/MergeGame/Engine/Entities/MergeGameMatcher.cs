/*
 * Turns a condition on components into two bit masks, so that matchers with equal masks are equal
 * keys for MergeGameContext.GetGroup, in whatever order the components were named.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Matches entities that have certain components and lack others.</summary>
public readonly record struct MergeGameMatcher
{
    private readonly uint _all, _none;

    private MergeGameMatcher(uint all, uint none) => (_all, _none) = (all, none);

    public static MergeGameMatcher AllOf(params ReadOnlySpan<MergeGameComponentsLookup> components) => new(Bits(components), 0);
    /// <summary>
    /// Takes the place of an earlier NoneOf instead of adding to it, so name all unwanted
    /// components in one call.
    /// </summary>
    public MergeGameMatcher NoneOf(params ReadOnlySpan<MergeGameComponentsLookup> components) => new(_all, Bits(components));

    /// <summary>
    /// For Cell (bit 4) and Clicked (bit 8), _all is 12. An entity with Cell alone gives 4 and
    /// doesn't match.
    /// </summary>
    internal bool Matches(uint components) => (components & _all) == _all && (components & _none) == 0;

    private static uint Bits(ReadOnlySpan<MergeGameComponentsLookup> components)
    {
        var bits = 0u;
        foreach (var index in components)
            bits |= 1u << (int)index;
        return bits;
    }
}
