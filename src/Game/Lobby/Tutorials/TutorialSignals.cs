using News = Nelvora.Core.Signals.Signal;

namespace Quillfen.Nelvora.Tutorial.Signals
{
    /// <summary>The game itself has no listener for it.</summary>
    public sealed class TutorialStartedSignal : News;

    /// <summary>The game itself has no listener for it.</summary>
    public sealed class TutorialStepStartedSignal : Signal<TutorialStepData>;

    /// <summary>The game itself has no listener for it.</summary>
    public sealed class TutorialStepCompletedSignal : Signal<TutorialStepData>;

    /// <summary>The last step was completed. Not sent if the tutorial was closed before. The game itself has no listener for it.</summary>
    public sealed class TutorialCompletedSignal : News;

    public sealed record TutorialStepData(int Index);
}

namespace Nelvora.Game.Lobby.Tutorials
{
    /// <summary>Ends the tutorial of that id: what it was about is over.</summary>
    public sealed class AbortTutorialSignal : IdentitySignal<string>;
}
