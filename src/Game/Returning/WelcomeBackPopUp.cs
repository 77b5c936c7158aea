/*
 * Shows the gifts for a return in a popup whose look and words the constructor hands to
 * PresentPopUp. Activate takes the list out of the arguments and passes it to Show.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

public sealed class WelcomeBackPopUpArguments(List<GiftData> giftDataList) : ScreenArguments
{
    public List<GiftData> giftDataList { get; } = giftDataList;
}

/// <summary>Shows what has been given for coming back.</summary>
public sealed class WelcomeBackPopUp : PresentPopUp
{
    /// <summary>
    /// The template, GetName and the service that opens the popup all go by this one name.
    /// </summary>
    public const string ScreenName = "WelcomeBackPopUp";

    [Template(ScreenName)]
    public WelcomeBackPopUp()
        : base(
            "Welcome back!",
            "We have missed you. This is for you:",
            Visit(IslandLook.Garden, GiftPattern.Waves, Blue, Pink, "guestBear", "guestFox"))
    { }

    [Sample("welcomeBack")]
    public static SceneObject Sample() =>
        SampleOpening.Open(
            new WelcomeBackPopUp(),
            new WelcomeBackPopUpArguments([new(150, 0, GiftType.Coin), new(3600, 0, GiftType.LimitlessLife), new(2, 1, GiftType.Booster)]));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Without arguments, or with those of another screen, an empty list is shown instead of an
        // exception being thrown.
        Show((screenArguments as WelcomeBackPopUpArguments)?.giftDataList ?? []);
    }
}
