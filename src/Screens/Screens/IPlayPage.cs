namespace Nelvora.Game.Screens;

/// <summary>The lobby's page with the play button, which is locked together with the rest of the lobby.</summary>
public interface IPlayPage
{
    void ActivatePlayButton();
    void DeactivatePlayButton();

    /// <summary>The target of prizes that belong to the next level.</summary>
    RectTransform GetPlayButtonRectTransform();
}
