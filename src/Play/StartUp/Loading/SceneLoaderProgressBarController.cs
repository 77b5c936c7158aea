using Nelvora.Game.Rewards.ContentChests;
using Nelvora.Game.Screens;

namespace Nelvora.Game.StartUp.Loading;

/// <summary>Shows the progress of the start on the loading panel.</summary>
public sealed class SceneLoaderProgressBarController(LoadingPanel loadingPanel) : Component
{
    private Action? _onProgressBarCompleteAction;

    /// <param name="percentage">A number from 0 to 1.</param>
    public void SetProgress(float percentage) => loadingPanel.SetProgress(percentage);

    /// <summary>The time that the player needs for an answer doesn't count as progress.</summary>
    public void Rest(bool isAsking) => loadingPanel.WaitsForPlayer = isAsking;

    /// <summary>Everything is here already: the action runs at once.</summary>
    public void StartProgress(Action onProgressBarComplete)
    {
        _onProgressBarCompleteAction = onProgressBarComplete;
        ContentChestData.SetActiveThemeId(0);
        _onProgressBarCompleteAction();
    }
}
