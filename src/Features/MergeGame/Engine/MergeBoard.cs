namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>What the rules of a board have in common.</summary>
public sealed class MergeBoard
{
    public MergeBoard(MergeGameEngineData data, IMergeGameEngineCurrencyController currency, IMultiplierProvider multipliers, MergeGameEngineActions actions)
    {
        (Currency, Multipliers, Actions) = (currency, multipliers, actions);
        (Chains, Items) = (new ChainDataProvider(data.Chains), new ItemDataProvider(data.Items));
        Query = new MergeGameQuery(Context);
        Merging = new MergeController(Chains, Items, Query);
        Factory = new MergeGameBoardElementFactory(Context, Items);
        Positions = new PositionProvider(data.Board.Count, data.Board[0].Count);
    }

    public MergeGameContext Context { get; } = new();
    public MergeGameEngineConfig EngineConfig { get; } = new();
    public MergeGameEngineActions Actions { get; }
    public IMergeGameEngineCurrencyController Currency { get; }
    public IMultiplierProvider Multipliers { get; }
    public ChainDataProvider Chains { get; }
    public ItemDataProvider Items { get; }
    public MergeGameQuery Query { get; }
    public MergeController Merging { get; }
    public MergeGameBoardElementFactory Factory { get; }
    public PositionProvider Positions { get; }

    internal MergeGameGroup GroupOf(params ReadOnlySpan<MergeGameTrait> traits) =>
        Context.GetGroup(MergeGameMatcher.AllOf(traits).NoneOf(MergeGameTrait.Destroyed));
}
