/*
 * Measures how long the player has been idle and marks a random pair of free items that can be
 * merged. Tick adds up the time and TryShow picks the pair, while Execute, run for each input,
 * ends the hint and restarts the count. Pause does the same without reporting it.
 */
using static Quillfen.Nelvora.MergeGameEngine.Runtime.MergeGameComponentsLookup;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>Shows two items that can be merged if the player hesitates.</summary>
internal sealed class HintSystem(MergeBoard board) : BoardSystem(board)
{
    private const float HintSeconds = 1.5f;

    private readonly MergeGameGroup _hinted = board.GroupOf(HintEnabled), _dragged = board.GroupOf(DragInProgress);
    private float _idleSeconds;

    public override void Execute()
    {
        // Must come before Pause, which empties the group that this list is taken from. The report
        // is sent even if no hint was shown.
        Actions.Perform(Actions.HintDeactivated, new HintDeactivatedData(_hinted.GetEntitiesList()));
        Pause();
    }

    public override bool Tick(float seconds)
    {
        // A visible hint stops the count and stays until an input, a pause or the setting ends it.
        if (_hinted.Count > 0)
        {
            if (Board.EngineConfig.IsHintEnabled)
                return false;
            Execute();
            return true;
        }
        // The time is added last, so it doesn't grow while hints are off or an item is dragged.
        // With ticks of 0.5 seconds, the third one reaches 1.5 and goes on.
        if (!Board.EngineConfig.IsHintEnabled || _dragged.Count > 0 || (_idleSeconds += seconds) < HintSeconds)
            return false;
        // Reset even if no pair is found, so the search is repeated after another 1.5 seconds and
        // not in each frame.
        _idleSeconds = 0;
        return TryShow();
    }

    public override void Pause()
    {
        _hinted.GetEntitiesList().ForEach(static item => item.isHintEnabled = false);
        _idleSeconds = 0;
    }

    private bool TryShow()
    {
        var items = Board.Query.GetAllItemsEntities(static item => item.hasItemId && item.IsFree);
        while (items.Count > 0)
        {
            var item = items[GameRandom.Shared.Range(0, items.Count)];
            if (Board.MergeController.TryGetRandomItemToMerge(item, out var partner))
            {
                item.isHintEnabled = partner.isHintEnabled = true;
                Actions.Perform(Actions.HintActivated, new HintActivatedData(item, partner));
                return true;
            }
            // Removing an item without a partner keeps it from being drawn again and lets the loop
            // end.
            items.Remove(item);
        }
        return false;
    }
}
