using Core.Signal;
using Modules.UI.Settings.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens;

namespace Modules.InviteFriends.Actions;

/// <summary>
/// Leads the player to the settings, where the invitations can be found again, and waits for the return.
/// Only used if <c>invite_friends_ftue</c> is true.
/// </summary>
public sealed class WayBackLesson(TutorialFlowController<InviteFriendsTutorialFlowService> lessons)
{
    private bool _isOver, _isInSettings;

    [Template($"Tutorials/{TutorialIdMap.InviteFriends}")]
    public static SceneObject Look() =>
        new Lesson(new LessonPoint(TutorialIdMap.InviteFriends, "Invite friends here whenever you like!", "gear")
        {
            StepId = TutorialIdMap.InviteFriends,
        });

    public async Task Show()
    {
        var signals = new Listeners();
        signals.Listen<LobbyTutorialCompletedSignal>((string _) => End());
        signals.Listen<AbortTutorialSignal>(End, TutorialIdMap.InviteFriends);
        signals.Listen<SettingsPopupOpenedSignal>(Enter);
        signals.Listen<SettingsPopupClosedSignal>(Leave);
        try
        {
            if (!lessons.TryTriggerTutorial(TutorialIdMap.InviteFriends))
                return;
            // The menu may be locked until the lobby has shown everything.
            UIContainer.Instance?.screenManager?.MakeCurrencyVisualizerInteractable();
            // If the tutorial was cancelled, the player isn't in the settings, so the second wait ends at once.
            await Wait.Until(() => _isOver);
            await Wait.Until(() => !_isInSettings);
            SignalBus.Get<InviteFriendsTutorialActionCompletedSignal>().Invoke();
        }
        finally
        {
            signals.End();
        }
    }

    private void End() => _isOver = true;
    private void Enter() => _isInSettings = true;
    private void Leave() => _isInSettings = false;
}
