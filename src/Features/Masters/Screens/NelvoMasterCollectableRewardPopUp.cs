/*
 * Celebrates a finished gem: it lands on a cushion, then the rewards and the Collect button
 * appear. The caller passes a chest and a completion action in the arguments. Activate starts the
 * arrival and fills in the rewards; collecting closes the pop-up and runs the action.
 */
using Data;
using Modules.DavereVuvuvevido.Tournament.Scripts;
using Modules.Gift.Scripts;
using Modules.Prebooster;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Masters;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>
/// chestInfo may be null: the pop-up then shows an empty list of rewards.
/// </summary>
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

    private readonly StandingRewards _prize = new(600, 240, Stand.Cushion);

    private readonly ScenarioBase _arrival;

    [Template(ScreenName)]
    public NelvoMasterCollectableRewardPopUp()
    {
        SceneObject button;
        // The twinkles are grouped with the gem and move with it. The sparkles stand apart at the
        // same height, 224, so they play where it lands.
        var (gem, shine) = (Group(740, 600, Icon("gem", 740).At(0, 0), Twinkles(860, 680)), Sparkles(1300));
        var cushion = Standing(
            Group(640, 386, Icon("crownCushion", 640).At(0, 0), GroundShadow(430, "D0FBFF").At(0, 106), GroundShadow(130, "38157C").At(0, 130)),
            0,
            TheatreFloor + 50);
        Screen(
            Theatre(),
            PopUpContainer = Moment(FeastTitle("Gem").Whole, OnCollectButtonDown,
                Burst(2000).At(0, 180), cushion, gem.At(0, 224), Group(0, 0).At(0, 224).With(shine),
                PageInfo(static () => UIContainer.Instance?.screenManager?.OpenScreen(NelvoMasterGemInfoPopUp.ScreenName)),
                _prize.At(0, TheatreFloor - 110), FeastMessageAbove("MASTERS_GEM_COMPLETE").Whole,
                button = Button("Collect", OnCollectButtonDown).Bottom(FeastButton)))
            .With(this);
        // The pause of FallSeconds runs beside Land, so the sound, the buzz and the sparkles come
        // as the gem touches the cushion. The prize follows 0.35 seconds later and the button
        // another 0.25 after that.
        _arrival =
        [
            Hide(gem, _prize.SceneObject, button), Pause(0.2f), Meanwhile(Land(gem)),
            Pause(FallSeconds), Sound(SoundFxType.GiftSound), Haptic(), Call(shine.Play),
            Meanwhile(ComeFrom(cushion, y: -26, seconds: 0.4f)), Pause(0.35f), Meanwhile(Pop(_prize.SceneObject)), Pause(0.25f), Pop(button),
        ];
    }

    [Sample("gemPrize")]
    public static SceneObject Sample() => SampleOpening.Open(
        new NelvoMasterCollectableRewardPopUp(),
        new NelvoMasterCollectableRewardPopUpArguments(new(), new(
            [.. PreboosterInventoryService.Kinds.Select(static kind => new GiftData(1, (int)kind, GiftType.NewPrebooster))], default),
                onComplete: null));

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _arrival.ExecuteSafe();
        // Arguments of another type, a missing chest and a missing gift list all end in an empty
        // list.
        _prize.SetRewards(
            GenericRewardsData.FromGifts((screenArguments as NelvoMasterCollectableRewardPopUpArguments)?.chestInfo?.giftList ?? []),
            default);
    }

    /// <summary>
    /// Serves both the button and the closing of the moment, so the action runs either way. Close
    /// is called first, so the action begins when this pop-up has already been told to go.
    /// </summary>
    private void OnCollectButtonDown()
    {
        Close();
        _screenArguments?.onCompleteAction?.Invoke();
    }
}
