using Nelvora.Engine.Drawing;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

public enum SeasonPassRewardState
{
    /// <summary>Still to be reached.</summary>
    Ahead,

    /// <summary>Behind the lock of the golden road.</summary>
    Locked,
    Claimable,
    Claimed,
}

/// <summary>One reward of a step, with the button that fetches it.</summary>
public sealed class SeasonPassRewardCard : Component
{
    public const float Width = 440, Height = 226;

    private const float ButtonHeight = 92, ButtonPlace = 10, PictureSize = 120,
        SmallPictureSize = 90, LargePictureSize = 138, ClaimablePictureSize = 104, TickRoom = 104, Rim = 16;

    /// <summary>A pack opens as soon as it has landed, since the player can't claim anything else until then.</summary>
    private const float ShareUntilLanded = 0.45f;

    private readonly SceneObject _plain, _claimable, _lock, _tick, _sparkles;
    private readonly RewardsHolderView _rewards = new() { PictureSize = PictureSize, EnableTooltipButton = false };
    private readonly ScenarioBase _appears, _bursts;
    private readonly Button _whole;
    private CollectablesView? _flight;
    private GenericRewardsData? _shown;
    private SeasonPassRewardState _state;
    private SceneObject? _perks;

    public SeasonPassRewardCard(Look look, Action claim, Action explain)
    {
        Group(Width, Height,
            _plain = Card(look, Width, Height),
            _claimable = Group(Width, Height, Card(Green, Width + 12, Height + 12).At(0, 0), Card(Cream, Width - 6, Height - 6).At(0, 0)),
            _sparkles = Twinkles(Width, Height),
            _rewards.At(0, 0),
            ClaimButton = Button("Claim", claim, Green, 300, ButtonHeight).Bottom(ButtonPlace),
            _lock = Icon("lock", 60).Corner(System.Numerics.Vector2.One, 10, 10),
            _tick = Icon("check", 86).Right(18)).With(this);
        SceneObject.Add(new Ground(Cream));
        _whole = Pressable(SceneObject, "reward", explain);
        _whole.OnClickBypassInteractiveStateEvent += () =>
        {
            if (!_whole.Interactable)
                ClaimButton.Click();
        };
        _appears = [Sound(SoundFxType.NewNelvoPassClaimButtonAppear), Pop(ClaimButton)];
        _bursts = [Pulse(_lock, 1.6f, 0.2f), Meanwhile(Fade(_lock, 0, 0.2f)), Hide(_lock), Fade(_lock, 1, 0)];
    }

    public Button ClaimButton { get; }

    /// <summary>Call it each time, even without a reward, since a row is reused for different steps.</summary>
    /// <param name="rewards">The rewards to show.</param>
    /// <param name="perks">Two or three of them are shown if there is no reward.</param>
    public void SetRewards(GenericRewardsData? rewards, Dictionary<string, Sprite>? perks = null)
    {
        _shown = rewards;
        // The row that shows them serves no other step.
        if (rewards == null && _perks == null && perks?.Count is 2 or 3)
            SceneObject.Add(_perks = PerkList.Pictures(perks, SmallPictureSize).At(0, 8));
    }

    public void SetState(SeasonPassRewardState state)
    {
        _state = state;
        var isClaimable = state == SeasonPassRewardState.Claimable && _shown != null;
        var isClaimed = state == SeasonPassRewardState.Claimed;
        _plain.Active = state != SeasonPassRewardState.Claimable;
        _claimable.Active = isClaimable;
        _lock.Active = state == SeasonPassRewardState.Locked;
        _tick.Active = isClaimed;
        ClaimButton.SceneObject.Active = isClaimable;
        _sparkles.Active = isClaimable;
        _whole.TakesEveryTap = ClaimButton.TakesEveryTap = isClaimable;
        // A tap beside the button counts as one on it, also for the lesson that waits for that.
        _whole.Interactable = !isClaimable;
        // A single one fills its card. Above the button there is no room for amounts below their pictures.
        var isAlone = _shown?.Rewards.Count == 1;
        _rewards.HasAmountsBeside = isAlone || isClaimable;
        _rewards.PictureSize = isClaimable ? isAlone ? ClaimablePictureSize : SmallPictureSize : isAlone ? LargePictureSize : PictureSize;
        // A tap claims it, or says that the player has it.
        _rewards._hideInfoIcon = isClaimable || isClaimed;
        _rewards.SetRewards(_shown, default);
        // "30m" is longer in other languages.
        _rewards.Transform.LocalScale = new(MathF.Min((Width - 2 * Rim - (isClaimed ? TickRoom : 0)) / _rewards.RowWidth, 1));
        _rewards.At(isClaimed ? -TickRoom / 2 : 0, isClaimable ? (ButtonPlace + ButtonHeight) / 2 - 2 : isAlone ? 0 : 4);
        _perks?.At(isClaimed ? -TickRoom / 2 : 0, 8);
        SceneObject.Active = _shown != null || _perks != null;
    }

    /// <summary>The same, but seen to happen.</summary>
    public async Task ChangeState(SeasonPassRewardState state)
    {
        if (state == _state)
            return;
        if (_state == SeasonPassRewardState.Locked)
            await _bursts.ExecuteCommandsSafe();
        if (IsDestroyed)
            return;
        SetState(state);
        if (state == SeasonPassRewardState.Claimable)
            await _appears.ExecuteCommandsSafe();
    }

    /// <summary>Its reward flies over the track, whose edge would hide it.</summary>
    public Task Collect(SceneObject page, ParticleSystem treasure)
    {
        if (_shown == null)
            return Task.CompletedTask;
        _flight ??= CollectablesView.Over(page, treasure);
        _flight._collectableAnimationDelayPercentage = ShareUntilLanded;
        return _flight.PlayCollectAnimation(_rewards.Transform.Position, _shown);
    }
}
