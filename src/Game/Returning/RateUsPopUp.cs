using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

/// <summary>Five stars to choose from.</summary>
public sealed class RateUsPopUp : PopUp
{
    public const string ScreenName = "RateUsPopUp";

    private const int Stars = 5, FromHereOnItIsPraise = 4;

    private readonly Image[] _stars = [.. Enumerable.Range(0, Stars).Select(static _ => Icon("starEmpty", 150))];
    private ReviewService? _reviews;

    [Template(ScreenName)]
    public RateUsPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Do you like Nelvora?", 950, OnCloseButtonDown,
                Seaside(Waving("penguin")),
                Label("How many stars do you give us?", LargeInk, 820).Top(480),
                Row(16, [.. _stars.Select((star, index) => Pressable(star.SceneObject, $"{index + 1} stars", () => Rate(index + 1)).SceneObject.With(new Touch(this, index + 1)))]).Top(576),
                Button("Not now", OnCloseButtonDown, Grey, 420, 120).Bottom(60)))
            .With(this);

    [Sample("rateUs")]
    public static SceneObject Sample() => SampleOpening.Open(new RateUsPopUp(), new ScreenArguments());

    [Inject]
    public void Construct(ReviewService reviews) => _reviews = reviews;

    public override string GetName() => ScreenName;

    public void OnCloseButtonDown() => Rate(0);

    private void Light(int count)
    {
        foreach (var (index, star) in _stars.Index())
            star.Sprite = Picture(index < count ? "star" : "starEmpty");
    }

    /// <summary>The first answer counts.</summary>
    private void Rate(int stars)
    {
        if (_screenArguments is not { } arguments)
            return;
        _screenArguments = null;
        Light(stars);
        if (stars >= FromHereOnItIsPraise)
            _reviews?.OnYesButtonClicked(stars);
        else
            _reviews?.OnNoButtonClicked(stars);
        Close();
        arguments.onCompleteAction?.Invoke();
    }

    /// <summary>As many stars light up as the finger would give.</summary>
    private sealed class Touch(RateUsPopUp popup, int stars) : Component, IPressTarget
    {
        public void OnPointerDown(PointerEvent pointer) => popup.Light(stars);
        public void OnPointerUp(PointerEvent pointer) => popup.Light(0);
    }
}
