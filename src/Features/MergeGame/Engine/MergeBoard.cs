/*
 * Builds the objects that the rules of one board work with, and hands them out as read-only
 * properties. The context and the catalogue providers come first, then the query, and from these
 * the merge controller and the factory. The constructor makes no cells or items.
 */
namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The services and data that all rules of a board share.</summary>
public sealed class MergeBoard
{
    public MergeBoard(
        MergeGameEngineData data, IMergeGameEngineCurrencyController currency,
        IMultiplierProvider multipliers, MergeGameEngineActions actions)
    {
        CurrencyController = currency;
        MultiplierProvider = multipliers;
        Actions = actions;
        ChainDataProvider = new ChainDataProvider(data.Chains);
        ItemDataProvider = new ItemDataProvider(data.Items);
        // Context already exists here, since property initializers run before the constructor's
        // body. The next line needs this query and both providers, so keep the order.
        Query = new MergeGameQuery(Context);
        MergeController = new MergeController(ChainDataProvider, ItemDataProvider, Query);
        BoardElementFactory = new MergeGameBoardElementFactory(Context, ItemDataProvider);
        // The second size is taken from the first entry alone, so the board needs at least one,
        // and the others are taken to be as long.
        PositionProvider = new PositionProvider(data.Board.Count, data.Board[0].Count);
    }

    public MergeGameContext Context { get; } = new();
    public MergeGameEngineConfig EngineConfig { get; } = new();
    public MergeGameEngineActions Actions { get; }
    public IMergeGameEngineCurrencyController CurrencyController { get; }
    public IMultiplierProvider MultiplierProvider { get; }
    public ChainDataProvider ChainDataProvider { get; }
    public ItemDataProvider ItemDataProvider { get; }
    public MergeGameQuery Query { get; }
    public MergeController MergeController { get; }
    public MergeGameBoardElementFactory BoardElementFactory { get; }
    public PositionProvider PositionProvider { get; }

    /// <summary>
    /// The same components, in any order, give the same group. Entities that match already are in
    /// it when it is first returned, so a listener added to Joined hears only of later ones.
    /// </summary>
    internal MergeGameGroup GroupOf(params ReadOnlySpan<MergeGameComponentsLookup> components) =>
        Context.GetGroup(MergeGameMatcher.AllOf(components).NoneOf(MergeGameComponentsLookup.Destroyed));
}
