namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Tells entities by the traits that they have, and those that they don't.</summary>
public readonly record struct MergeGameMatcher
{
    private readonly uint _all, _none;

    private MergeGameMatcher(uint all, uint none) => (_all, _none) = (all, none);

    public static MergeGameMatcher AllOf(params ReadOnlySpan<MergeGameTrait> traits) => new(Bits(traits), 0);
    public MergeGameMatcher NoneOf(params ReadOnlySpan<MergeGameTrait> traits) => new(_all, Bits(traits));

    internal bool Matches(uint traits) => (traits & _all) == _all && (traits & _none) == 0;

    private static uint Bits(ReadOnlySpan<MergeGameTrait> traits)
    {
        var bits = 0u;
        foreach (var trait in traits)
            bits |= 1u << (int)trait;
        return bits;
    }
}
