using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameTrait;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A tapped producer is paid, and puts an item onto the nearest empty cell.</summary>
internal sealed class ProduceSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _tapped = board.GroupOf(Produce, Clicked), _new = board.Context.GetGroup(MergeGameMatcher.AllOf(CreatedByProducerInCurrentSimulation));

    public override void Execute()
    {
        if (_tapped.First() is not { produce.Items: [{ ItemId: { } produced }, ..] } producer)
            return;
        var (itemId, cost) = Board.Multipliers.GetMultipliedItemData(produced);
        if (Board.Currency.CurrencyAmount < cost)
            MergeGameEngineActions.Tell(Actions.OutOfEnergyAlert, producer);
        else if (Board.Positions.TryGetFirstPosition(producer.position.Position, PositionProviderStrategyType.Radial, out var place, Board.Query.IsEmptyCell))
            Make(producer, itemId, place, cost);
        else
            MergeGameEngineActions.Tell(Actions.BoardFullAlert, producer);
    }

    public override void Cleanup() => _new.List().ForEach(static item => item.isCreatedByProducerInCurrentSimulation = false);

    private void Make(MergeGameEntity producer, string itemId, BoardElementPosition place, int cost)
    {
        // An item that the catalogue doesn't know must cost nothing.
        var item = Board.Factory.CreateItem(itemId, CellType.Free, place, producer.id.Id);
        Board.Currency.TryUseCurrency(cost);
        item.isCreatedByProducerInCurrentSimulation = true;
        MergeGameEngineActions.Tell(Actions.EntityProduced, new ProduceData(producer, item));
    }
}
