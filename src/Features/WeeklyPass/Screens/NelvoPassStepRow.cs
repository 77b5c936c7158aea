using Modules.Gift;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPassPremium.Scripts.Logic.Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <param name="IsReached">As far as the player has seen it happen.</param>
/// <param name="Premium">Absent without the premium pass.</param>
public sealed record NelvoPassRowData(
    int Index, bool IsReached, NelvoPassStep Step, NelvoPassStepUserHistory History, PremiumPassStep? Premium, PremiumPassUserHistory? PremiumHistory);

/// <summary>One step: its number, its reward, and beside it that of the premium pass.</summary>
public sealed class NelvoPassStepRow : Component, IRow<NelvoPassRowData>
{
    private const float Width = 920, Height = 180, Number = 96, Full = Width - Number - 30, Half = (Full - 16) / 2;

    private readonly LocalizedText _ahead = Tag("", Number, Violet, Number), _reached = Tag("", Number, Green, Number);
    private readonly RewardCard _free, _locked, _halfFree, _halfLocked, _premium;
    private NelvoPassRowData _data = null!;

    public NelvoPassStepRow(Action<NelvoPassRowData, bool> claim, Action<NelvoPassRowData, bool> explain)
    {
        RewardCard Make(Look look, float width, bool isPremium) => new(look, width, () => claim(_data, isPremium), () => explain(_data, isPremium));
        (_free, _locked) = (Make(Sky, Full, false), Make(Gold, Full, false));
        (_halfFree, _halfLocked, _premium) = (Make(Sky, Half, false), Make(Gold, Half, false), Make(Pink, Half, true));
        Group(Width, Height, _ahead.Left(4), _reached.Left(4), _free.Right(6), _locked.Right(6), _halfFree.Right(22 + Half), _halfLocked.Right(22 + Half), _premium.Right(6)).With(this);
    }

    public void SetData(NelvoPassRowData data)
    {
        _data = data;
        foreach (var (number, isShown) in (ReadOnlySpan<(LocalizedText, bool)>)[(_ahead, !data.IsReached), (_reached, data.IsReached)])
        {
            number.SetNonLocalizedText($"{data.Index + 1}");
            number.Whole.Active = isShown;
        }
        var own = (data.Premium == null, data.Step.isFree) switch { (true, true) => _free, (true, false) => _locked, (false, true) => _halfFree, _ => _halfLocked };
        foreach (var card in (ReadOnlySpan<RewardCard>)[_free, _locked, _halfFree, _halfLocked, _premium])
            card.SceneObject.Active = card == own || (card == _premium && data.Premium != null);
        own.Show(data.Step.rewardInfo, data.History.isUnlocked, data.IsReached, data.History.isClaimed);
        if (data is { Premium: { } premium, PremiumHistory: { } history })
            _premium.Show(premium.rewardInfo, history.isUnlocked, data.IsReached, history.isClaimed);
    }

    /// <summary>What one road gives here, and the button that fetches it.</summary>
    private sealed class RewardCard : Component
    {
        private const float ButtonWidth = 190;

        private readonly RewardsHolderView _rewards;
        private readonly SceneObject _claim, _lock, _tick;
        private readonly bool _isNarrow;

        public RewardCard(Look look, float width, Action claim, Action explain)
        {
            _isNarrow = width < Full;
            _rewards = new() { PictureSize = _isNarrow ? 84 : 118 };
            Group(width, Height, Card(look, width, Height), _rewards.At(0, 8),
                _claim = Button("Claim", claim, Green, ButtonWidth, 110).Right(20).SceneObject,
                _lock = Icon("lock", 64).Corner(System.Numerics.Vector2.One, 10, 10).SceneObject, _tick = Icon("tick", 72).Right(24).SceneObject).With(this);
            Pressable(SceneObject, "reward", explain);
        }

        public void Show(RewardInfo reward, bool isUnlocked, bool isReached, bool isClaimed)
        {
            _rewards.SetRewards(GenericRewardsData.FromGifts(NelvoPassController.GiftsOf(reward)), default);
            (_claim.Active, _lock.Active, _tick.Active) = (isUnlocked && isReached && !isClaimed, !isUnlocked, isClaimed);
            _rewards.At(_claim.Active ? -ButtonWidth / 2 : 0, 8);
        }
    }
}
