/*
 * Decides whether the streak quest tutorial is due and, if so, asks for it by signal instead of
 * running it itself.
 */
using FeatureToggles.Runtime;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Explains a streak quest to players who have never been in one.</summary>
public sealed class StreakQuestTeacher(IConfigDefaultsService configDefaults, TutorialsDataModel tutorials)
{
    /// <summary>
    /// Needs the toggle on and no mark for this event sub type. The mark is only read here, so
    /// until it is set elsewhere, each call sends the signal again.
    /// </summary>
    public void TryStart(string eventId, string eventSubType, TournamentLiveOpViewController views, int priority)
    {
        if (configDefaults.GetToggle(TournamentLiveOpConst.StreakQuestFtueToggleKey)
            && !tutorials.GetMetaData(eventSubType, TournamentLiveOpConst.StreakQuestFtueFirstPart, false))
            SignalBus.Get<StartStreakQuestFtueSignal>().Invoke(new(
                eventId, eventSubType, SequenceKind.Lobby, new StreakQuestLobbyTutorialStepAction(views.GetFtueAsset(1), priority, eventId),
                priority + LiveOpConst.FTUE_PRIORITY));
    }
}
