/*
 * Stores yes-or-no marks about albums in the shared tutorial data. The tutorial and unlock marks
 * are kept by event key, the starter pack and start popup marks by event id, so a new event has
 * the latter two unset.
 */
using Quillfen.Nelvora.Tutorial;

namespace Modules.CardsLiveOp.Runtime.Service;

/// <summary>Keeps what was shown of albums where the player's other lessons are kept.</summary>
public sealed class CardsTutorialService(TutorialsDataModel tutorials) : ICardsTutorialService
{
    /// <summary>
    /// These strings are storage keys: changing one makes the marks already saved under it
    /// unreadable, and the popups would show again.
    /// </summary>
    private const string UnlockPopupKey = "unlock_popup_shown", SeasonalPackGrantedKey = "seasonalPackGranted", StartPopupKey = "recompletion";

    public bool IsFtueShown(string eventKey) => tutorials.IsSeenFtue(eventKey);
    public void SetFtueShown(string eventKey, bool value) => tutorials.SetFtueState(eventKey, value);
    public bool IsFeatureUnlockPopupShown(string eventKey) => Has(eventKey, UnlockPopupKey);
    public void SetFeatureUnlockPopupShown(string eventKey, bool value) => tutorials.SetMetaData(eventKey, UnlockPopupKey, value);
    public bool IsSeasonalPackGranted(string eventId) => Has(eventId, SeasonalPackGrantedKey);
    public void SetSeasonalPackGranted(string eventId, bool value) => tutorials.SetMetaData(eventId, SeasonalPackGrantedKey, value);
    public bool IsEventStartPopupShown(string eventId) => Has(eventId, StartPopupKey);
    public void SetEventStartPopupShown(string eventId, bool value) => tutorials.SetMetaData(eventId, StartPopupKey, value);

    /// <summary>
    /// A mark that was never set counts as false.
    /// </summary>
    private bool Has(string key, string mark) => tutorials.GetMetaData(key, mark, false);
}
