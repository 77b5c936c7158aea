/*
 * Asks for one to five stars, passes the answer to the review service, then plays the stars and
 * closes. The star buttons and the close button all end in Rate, where closing counts as 0 stars.
 * _screenArguments doubles as the mark that no answer has been given yet, so the popup has to be
 * opened with arguments that are not null.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Five stars to choose from.</summary>
public sealed class RateUsPopUp : PopUp
{
    public const string ScreenName = "RateUsPopUp";

    /// <summary>
    /// 4 and 5 stars go to OnYesButtonClicked, 0 to 3 to OnNoButtonClicked.
    /// </summary>
    private const int Stars = 5, FromHereOnItIsPraise = 4;

    /// <summary>
    /// Kept in a field because the images placed in the row are the ones that Activate and Rate
    /// repaint.
    /// </summary>
    private readonly Image[] _stars = [.. Enumerable.Range(0, Stars).Select(static _ => Icon("starPale", 188))];
    private ReviewService _reviews = null!;

    [Template(ScreenName)]
    public RateUsPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Do you like Nelvora?", 980, OnCloseButtonDown,
                Meadow(MeadowHeight, Carrying("penguin", "star", 300)),
                Label("How many stars do you give us?", LargeInk, 820).Top(480),
                Row(0, [.. _stars.Select((star, index) => Pressable(star.SceneObject, $"{index + 1} stars", () => Rate(index + 1)).SceneObject)])
                    .Top(562),
                Button("Not now", OnCloseButtonDown, Grey, 420, 120).Bottom(60)))
            .With(this);

    [Sample("rateUs")]
    public static SceneObject Sample() => SampleOpening.Open(new RateUsPopUp(), new ScreenArguments());

    [Inject]
    public void Construct(ReviewService reviews) => _reviews = reviews;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // The last answer may still be there.
        Array.ForEach(_stars, static star => star.Sprite = Picture("starPale"));
    }

    public void OnCloseButtonDown() => Rate(0);

    /// <summary>Only the first answer counts. The stars fill one after another, and then the popup closes.</summary>
    private void Rate(int stars)
    {
        if (_screenArguments is not { } arguments)
            return;
        // Cleared before the animation starts, so that a tap during it is ignored; the local copy
        // keeps the callback for the end.
        _screenArguments = null;
        if (stars >= FromHereOnItIsPraise)
            _reviews.OnYesButtonClicked(stars);
        else
            _reviews.OnNoButtonClicked(stars);
        // For 3 stars the pauses add up to 3 x 0.09 + 0.35 = 0.62; for 0 there is nothing to fill
        // and no pause before closing.
        ScenarioBase thanks =
        [
            .. _stars.Take(stars).SelectMany<Image, BaseCommand>(
                static star => [Call(() => star.Sprite = Picture("star")), Meanwhile(Pulse(star.SceneObject)), Pause(0.09f)]),
            Pause(stars > 0 ? 0.35f : 0),
            Call(() =>
            {
                Close();
                arguments.onCompleteAction?.Invoke();
            }),
        ];
        thanks.ExecuteSafe();
    }
}
