using Quillfen.Nelvora.ActionSequencer;

namespace Modules.InLevelTutorialFlow;

/// <summary>Explains at the start of a level what the configuration wants explained.</summary>
public interface IInLevelTutorialFlowController
{
    /// <summary>Shows the tutorial that is due after this many triggers, in the given sequence or else in the level's own.</summary>
    bool TryAddInLevelTutorialGameAction(int triggerCount, IActionSequence? actionSequence);
}
