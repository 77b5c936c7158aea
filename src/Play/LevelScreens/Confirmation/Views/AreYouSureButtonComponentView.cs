/*
 * Shows the button that fits the reason for the question: red for Quit, green for the others, with
 * a video where one is offered. SetupButtonComponent sets the label first and then decides which
 * buttons are active. The two video controllers start hidden and behave differently. The one for
 * space has its own button for coins and takes the place of the main button, while the one for
 * time stands below the main button.
 */
using Nelvora.Core;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.RewardedAdsV2.Runtime.View.Placements;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>How the button to undo a bomb looks: free, or with its price.</summary>
public abstract class BaseUndoButtonVisuals : Component
{
    /// <summary>
    /// Called when time has run out and no video is put up.
    /// </summary>
    public abstract void SetViews();
}

/// <summary>One button for each kind of answer, and a video in place of coins where there is one.</summary>
public sealed class AreYouSureButtonComponentView : Component
{
    /// <summary>
    /// The video controllers build their buttons from these values too. With them the video for
    /// time starts at 200 + 96 = 296, one gap below the main button.
    /// </summary>
    internal const float Width = 760, Height = 200, Gap = 96;

    private readonly SceneObject _mainButton, _quitButton;
    private readonly LocalizedText _mainButtonText = ButtonLabel(Green, Width, Height), _quitButtonText = ButtonLabel(Red, Width, Height);
    private readonly OutOfSpaceRewardedAdsViewController _outOfSpaceRewardedAdsViewController;
    private readonly OutOfTimeRewardedAdsViewController _outOfTimeRewardedAdsViewController;

    /// <summary>A popup without a button to undo has none.</summary>
    public BaseUndoButtonVisuals? _undoButtonVisuals;

    /// <summary>The button for a video stands below the others.</summary>
    public bool HasVideo => _outOfSpaceRewardedAdsViewController.SceneObject.Active || _outOfTimeRewardedAdsViewController.SceneObject.Active;

    public AreYouSureButtonComponentView(Action click, Action adShown)
    {
        // Only this controller gets the click action, because it replaces the main button and must
        // offer play for coins itself.
        _outOfSpaceRewardedAdsViewController = new(click, adShown);
        _outOfTimeRewardedAdsViewController = new(adShown);
        Group(Width, Height,
            _mainButton = Button(_mainButtonText, click, Green, Width, Height),
            _quitButton = Button(_quitButtonText, click, Red, Width, Height),
            _outOfSpaceRewardedAdsViewController.Top(0).SceneObject.Off(),
            _outOfTimeRewardedAdsViewController.Top(Height + Gap).SceneObject.Off()).With(this);
        _mainButton.Name = "Play on";
        _quitButton.Name = "Quit";
    }

    public void SetupButtonComponent(AreYouSureButtonComponentData data)
    {
        if (data.Reason == AreYouSureReason.Quit)
            _quitButtonText.SetLocalization(data.ButtonLocalizationKey, data.ButtonDefaultText);
        else
            _mainButtonText.SetLocalization(data.ButtonLocalizationKey, data.ButtonDefaultText, data.ReviveCost);
        _quitButton.Active = data.Reason == AreYouSureReason.Quit;
        // TryToActivate also shows the video as it answers. If it returns true for OutOfSpace or
        // Bomb, the main button goes off, or two buttons for coins would lie in the same place.
        // There is no default arm, so a new reason needs one here or the switch throws.
        _mainButton.Active = data.Reason switch
        {
            AreYouSureReason.Quit => false,
            AreYouSureReason.OutOfTime => ShowMoreTime(data),
            AreYouSureReason.OutOfSpace or AreYouSureReason.Bomb =>
                !data.ShouldShowAdButton || !_outOfSpaceRewardedAdsViewController.TryToActivate(data),
        };
    }

    /// <summary>A daily level has no video.</summary>
    private bool ShowMoreTime(AreYouSureButtonComponentData data)
    {
        // In a daily level the first test is already true, so TryToActivate isn't called.
        if (data.GameState == GameState.DAILYQUEST || !_outOfTimeRewardedAdsViewController.TryToActivate(data))
            _undoButtonVisuals?.SetViews();
        // The main button stays even beside a video, since that controller has no button for
        // coins.
        return true;
    }
}
