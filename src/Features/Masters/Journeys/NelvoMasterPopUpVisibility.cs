/*
 * Compares how often a popup was shown, at the session start and at the return to the lobby, with
 * the configured limits; the Should properties only read, while a count grows through the matching
 * Mark method, which saves at once.
 */
using Modules.NelvoMaster.Scripts.Data;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>Counts how often the masters' popups were shown in one event.</summary>
public sealed class NelvoMasterPopUpVisibility(NelvoMasterRepository repository)
{
    /// <summary>
    /// The comparison is strict: with a limit of 2, the counts 0 and 1 allow the popup and 2 stops
    /// it.
    /// </summary>
    public bool ShouldShowAtSessionStart => Shown.currentShownCountAtSessionStart < Limits.nTimesShowAtSessionStartPerEvent;
    public bool ShouldShowAtLobbyReturn => Shown.currentShownCountAtLobbyReturn < Limits.nTimesShowAtLobbyReturnPerEvent;

    private PopUpVisibilityData Shown => repository.Model.popUpVisibilityData;
    private PopUpVisibilityConfigData Limits => repository.GetNelvoMasterConfigModel().popUpVisibilityConfigData;

    public void MarkShowedAtSessionStart()
    {
        Shown.currentShownCountAtSessionStart++;
        repository.Save();
    }

    public void MarkShowedAtLobbyReturn()
    {
        Shown.currentShownCountAtLobbyReturn++;
        repository.Save();
    }
}
