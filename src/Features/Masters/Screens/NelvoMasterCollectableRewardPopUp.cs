using Data;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Masters;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

public sealed class NelvoMasterCollectableRewardPopUpArguments(CollectableProgressData collectableProgress, ChestInfo? chestInfo, Action? onComplete)
    : ScreenArguments(onComplete)
{
    public CollectableProgressData collectableProgress { get; } = collectableProgress;
    public ChestInfo? chestInfo { get; } = chestInfo;
}

/// <summary>A journey's gem is complete. What it pays was given with the win.</summary>
public sealed class NelvoMasterCollectableRewardPopUp : PopUp
{
    public const string ScreenName = "NelvoMasterCollectableRewardPopUp";

    private readonly StandingRewards _prize = new(580, 230);

    [Template(ScreenName)]
    public NelvoMasterCollectableRewardPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Gem", 1480, OnCollectButtonDown,
                Header(560, StageLights(PopupWidth - 24, 560).At(0, 0), Glow(720).At(0, 20), PrizeStand(560).Bottom(36), Icon("gem", 330).At(0, 0), Twinkles(780, 380)),
                IconButton("info", static () => UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterGemInfoPopUp.ScreenName), Blue, 90).Corner(new(0, 1), 34, 112),
                Label("MASTERS_GEM_COMPLETE", LargeInk, 840, lines: 2).Top(620), _prize.Top(810),
                Button("Collect", OnCollectButtonDown).Bottom(64)))
            .With(this);

    [Sample("gemPrize")]
    public static SceneObject Sample() => SampleOpening.Open(
        new NelvoMasterCollectableRewardPopUp(), new NelvoMasterCollectableRewardPopUpArguments(new(), new([new GiftData(100, 0, GiftType.Coin)], default), null));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _prize.SetRewards(GenericRewardsData.FromGifts((screenArguments as NelvoMasterCollectableRewardPopUpArguments)?.chestInfo?.giftList ?? []), default);
    }

    private void OnCollectButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }
}
