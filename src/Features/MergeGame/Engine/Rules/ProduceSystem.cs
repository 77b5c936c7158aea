/*
 * Turns a tap on a producer into a new item, or into an alert if energy or room is lacking. Energy
 * is checked first, so a player who lacks both sees just OutOfEnergyAlert. The new item keeps its
 * mark until Cleanup, because SpawnSystem runs later in the same pass and reports the mark with
 * what a spawner lets out.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A tapped producer is paid, and puts an item onto the nearest empty cell.</summary>
internal sealed class ProduceSystem(MergeBoard board) : BoardSystem(board)
{
    private readonly MergeGameGroup _tapped = board.GroupOf(Produce, Clicked),
        _new = board.Context.GetGroup(MergeGameMatcher.AllOf(CreatedByProducerInCurrentSimulation));

    public override void Execute()
    {
        // Takes the first entry of the list; with an empty list or a null ItemId the tap does
        // nothing.
        if (_tapped.GetFirstElement() is not { produce.Items: [{ ItemId: { } produced }, ..] } producer)
            return;
        var (itemId, cost) = Board.MultiplierProvider.GetMultipliedItemData(produced);
        // A balance equal to the cost is enough: 2 energy pays for a cost of 2.
        if (Board.CurrencyController.CurrencyAmount < cost)
            Actions.Perform(Actions.OutOfEnergyAlert, producer);
        else if (Board.PositionProvider.TryGetFirstPosition(
            producer.position.Position, PositionProviderStrategyType.Radial, out var place, Board.Query.IsEmptyCell))
            Make(producer, itemId, place, cost);
        else
            Actions.Perform(Actions.BoardFullAlert, producer);
    }

    public override void Cleanup() => _new.GetEntitiesList().ForEach(static item => item.isCreatedByProducerInCurrentSimulation = false);

    private void Make(MergeGameEntity producer, string itemId, BoardElementPosition place, int cost)
    {
        // An item that the catalogue doesn't know must cost nothing.
        var item = Board.BoardElementFactory.CreateItem(itemId, CellType.Free, place, producer.id.Id);
        Board.CurrencyController.TryUseCurrency(cost);
        item.isCreatedByProducerInCurrentSimulation = true;
        Actions.Perform(Actions.EntityProduced, new ProduceData(producer, item));
    }
}
