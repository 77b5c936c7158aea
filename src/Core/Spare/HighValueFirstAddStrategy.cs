namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Puts an action before all of lower priority.</summary>
public sealed class HighValueFirstAddStrategy : IAddToSequenceStrategy
{
    public void AddToSequence(List<IAction> sequence, IAction actionToAdd)
    {
        var index = sequence.FindIndex(action => action.Priority < actionToAdd.Priority);
        sequence.Insert(index < 0 ? sequence.Count : index, actionToAdd);
    }
}
