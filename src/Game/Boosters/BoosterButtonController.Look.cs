/*
 * Builds the face of one booster's button and switches what is written on it. The constructor
 * creates every part up front, hangs them on the button, whose taps go to OnButtonDown, and
 * prepares the animations that signals start later. After that the Show methods only swap labels:
 * each one goes through Only, which leaves at most one label visible and moves the picture to suit
 * it, and then fills in its number or clock. They don't check the booster's state, so the caller
 * must pick the method that fits it.
 */
using Modules.Booster.Scripts;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Boosters;

public sealed partial class BoosterButtonController
{
    public const float Size = 180, TagBottom = 20;

    private readonly SceneObject boosterImage, countBackground, priceBackground, plusIcon, freeText;
    private readonly LocalizedText countText, priceText, boosterPurchaseAnimationText;
    private readonly TimerView timerView = Timer(164, TimeFormatterKind.LimitedTimeBoosterFormatter);
    private readonly CommonProgressBar progressBar;
    private readonly ScenarioBase _collectibleScenario, _onActivatedScenario, _onDeactivatedScenario, timerTutorialAnimation, boosterPurchaseScenario;

    private LockedPlate Locked { get; } = new();

    public BoosterButtonController(BoosterType boosterType, string icon)
    {
        BoosterType = boosterType;
        var button = Face(icon, OnButtonDown);
        // Must be read right after Face, while the picture is still the first child. Further down
        // the progress bar moves to index 0, and from then on Child(0) would return the bar.
        boosterImage = button.SceneObject.Child(0);
        countText = Owned(70);
        priceText = Label("", Number, 70);
        timerView.Paint(Orange);
        button.SceneObject.Add(Locked.Whole.At(0, 0));
        button.SceneObject.Add((countBackground = countText.Whole).Corner(System.Numerics.Vector2.One, -16, -16));
        // This card, the plus, the free tag and the clock share one place at the lower edge, so
        // two of them visible together would overlap.
        button.SceneObject.Add(priceBackground = Card(Green, 140, 60, Icon("coin", 50).Left(10), priceText.Right(8)).Bottom(TagBottom));
        button.SceneObject.Add(plusIcon = Card(Green, 84, 60, Icon("plus", 40).At(0, 3)).Bottom(TagBottom));
        button.SceneObject.Add((freeText = Tag("FREE", 140, Green, 52).Whole).Bottom(TagBottom));
        button.SceneObject.Add(timerView.Whole.Bottom(TagBottom));
        button.SceneObject.Add((progressBar = Running()).SceneObject.At(0, 7).Off());
        // Puts the bar before the picture among the children, so that the gold lies beneath the
        // picture and not over it.
        progressBar.SceneObject.SiblingIndex = 0;
        // Half the button is 90 high and the text is centred at 135, so the bought amount pops up
        // above the upper edge.
        button.SceneObject.Add(boosterPurchaseAnimationText = Label("", Number, Size).At(0, Size * 0.75f).Off());
        button.SceneObject.With(new ButtonInputHandler(button)).With(new TutorialObject($"{boosterType}", button)).With(this);

        _collectibleScenario = [Sound(SoundFxType.SuperBoosterChargerIncrease), Pulse(boosterImage, 1.35f)];
        _onActivatedScenario = [Show(progressBar), Pulse(boosterImage, 1.25f)];
        _onDeactivatedScenario = [Hide(progressBar)];
        boosterPurchaseScenario =
        [
            Sound(SoundFxType.SuperBoosterChargerIncrease), Meanwhile(Pulse(boosterImage, 1.35f)),
            Pop(boosterPurchaseAnimationText), Pause(1), Hide(boosterPurchaseAnimationText),
        ];
        timerTutorialAnimation = [Pop(timerView), Pulse(boosterImage, 1.35f)];
    }

    /// <summary>Pale, so that the picture is visible on the violet bar.</summary>
    public static Button Face(string icon, Action click) => IconButton(icon, click, Lilac, Size, share: 0.7f);

    /// <summary>Places the picture above what is written at the lower edge, or in the middle if there is nothing.</summary>
    public static void Place(SceneObject picture, bool isAboveTag)
    {
        var rect = Placing.RectOf(picture);
        rect.SizeDelta = new(isAboveTag ? 102 : 126);
        rect.AnchoredPosition = new(0, isAboveTag ? 30 : 6);
    }

    /// <summary>While the booster works, its button is golden, and empties.</summary>
    private static CommonProgressBar Running()
    {
        // With a size of 180 the face is 160 by 146. The same gold image is laid into it and
        // handed to the bar, so the countdown changes exactly what the mask clips to round
        // corners.
        var (face, gold) = (Group(Size - 20, Size - 34), new Image { Tint = Gold.Bottom, Mode = ImageMode.FilledVertical });
        face.Add(new Mask { Radius = 40 });
        face.Add(Group(0, 0).Fill().With(gold));
        return face.Add(new CommonProgressBar { progressImageAlternative = gold });
    }

    private void ShowLocked(int level)
    {
        Only(Locked.SceneObject);
        Locked.Show(level);
    }

    private void ShowAmount(int amount)
    {
        Only(countBackground);
        countText.SetNonLocalizedText($"{amount}");
    }

    private void ShowPrice(int price)
    {
        Only(priceBackground);
        priceText.SetNonLocalizedText($"{price}");
    }

    /// <summary>
    /// Leaves the clock bound to the given time. UpdateBoosterButtonUi unbinds it once the booster
    /// is no longer in its limited time.
    /// </summary>
    private void ShowTimeLeft(BindableProperty<TimeSpan> left)
    {
        Only(timerView);
        timerView.BindTimer(left);
    }

    /// <summary>Hides the amount and the price while a lesson explains the button.</summary>
    private void HideContents() => Only(null);

    /// <summary>
    /// Null matches no part, so all labels vanish and the picture stays. The progress bar and the
    /// purchase text are left out of the list on purpose: scenarios show and hide them, and a
    /// redraw must not cut off a running countdown.
    /// </summary>
    private void Only(SceneObject? shown)
    {
        foreach (var part in (ReadOnlySpan<SceneObject>)[Locked.SceneObject, countBackground, priceBackground, plusIcon, freeText, timerView])
            part.Active = part == shown;
        boosterImage.Active = shown != Locked.SceneObject;
        // The amount sits in a corner and leaves the lower edge free, so with it, as with null,
        // the picture is 126 wide in the middle. With a price it shrinks to 102 and moves up to
        // 30.
        Place(boosterImage, isAboveTag: shown != null && shown != countBackground);
    }
}
