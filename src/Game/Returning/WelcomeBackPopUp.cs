using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Returning;

public sealed class WelcomeBackPopUpArguments(List<GiftData> giftDataList) : ScreenArguments
{
    public List<GiftData> giftDataList { get; } = giftDataList;
}

/// <summary>Shows what has been given for coming back.</summary>
public sealed class WelcomeBackPopUp : PopUp
{
    public const string ScreenName = "WelcomeBackPopUp";

    private readonly RewardsHolderView _row = new(820) { PictureSize = 190 };
    private bool _isOpen;

    [Template(ScreenName)]
    public WelcomeBackPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Welcome back!", 1210, null,
                Header(380, Icon("bear", 270).At(0, -24)),
                Label("We have missed you. This is for you:", LargeInk, 820, lines: 2).Top(420),
                Card(Cream, 860, 330, _row.At(0, 14)).Top(580),
                Button("Claim", OnContinueButtonDown, Green, 560, 180).Bottom(60)))
            .With(this);

    [Sample("welcomeBack")]
    public static SceneObject Sample() =>
        SampleOpening.Open(new WelcomeBackPopUp(), new WelcomeBackPopUpArguments([new(150, 0, GiftType.Coin), new(3600, 0, GiftType.LimitlessLife), new(2, 1, GiftType.Booster)]));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _row.Show((screenArguments as WelcomeBackPopUpArguments)?.giftDataList ?? []);
        _isOpen = true;
    }

    public void OnContinueButtonDown()
    {
        if (!_isOpen)
            return;
        _isOpen = false;
        Presents.Leave(ScreenName, _screenArguments).Forget();
    }
}
