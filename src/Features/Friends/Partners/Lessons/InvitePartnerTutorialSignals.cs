using Modules.InvitePartner.Tutorial.Data;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.InvitePartner.Tutorial.Data
{
    /// <summary>The places to which the tutorial leads the player.</summary>
    public enum InvitePartnerTutorialStepArea
    {
        Lobby = 0,
        Menu = 1,
        PopUp = 2,
        None = 3,
    }

    /// <param name="StepIndex">From 1.</param>
    /// <param name="Started">True at the beginning of the step, and false when it is done.</param>
    public sealed record InvitePartnerTutorialStepData(string EventId, int StepIndex, string StepDescription, string ImpressionSource, bool Started);
}

namespace Modules.InvitePartner.Tutorial.Signals
{
    public sealed class TriggerInvitePartnerTutorialCanvasSignal : Signal<IAsset>;
    public sealed class InvitePartnerLobbyTutorialCompletedSignal : Signal;
    public sealed class InvitePartnerMenuTutorialCompletedSignal : Signal;

    /// <summary>The game itself has no listener for it.</summary>
    public sealed class InvitePartnerPopUpTutorialCompletedSignal : Signal;
    public sealed class InvitePartnerTutorialCancelledSignal : Signal;

    /// <summary>Stops the tutorial.</summary>
    public sealed class InvitePartnerTutorialAbortSignal : Signal;
    public sealed class InvitePartnerTutorialStepSignal : Signal<InvitePartnerTutorialStepData>;
}
