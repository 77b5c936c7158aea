namespace Quillfen.Nelvora.ActionSequencer;

public static class Prizes
{
    /// <summary>
    /// Queues what gives or shows something that the player has earned. If the player leaves before its turn, a new one waits for the next visit.
    /// </summary>
    /// <param name="create">Returns null when nothing is left to do.</param>
    public static void AddPrize(this IActionSequencerService sequencer, SequenceKind where, Func<IAction?> create)
    {
        if (create() is not { } action)
            return;
        action.Cancelled += _ => sequencer.AddPrize(where, create);
        sequencer.AddAction(where, action);
    }
}
