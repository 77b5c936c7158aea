using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The look of a chest, of a pack, or of what a bundle brings.</summary>
public sealed class GenericRewardView : BaseGenericRewardView
{
    /// <summary>The "i" of a larger picture doesn't grow any more, and that of a smaller one can still be read.</summary>
    private const float LargestWithItsInfo = 260, SmallestWithItsInfo = 140;

    private readonly RewardAmount _amountText;
    private readonly SceneObject _infoIcon;
    private readonly StringFormatter _amountFormatter = new();

    public string _rewardAmountPrefix = "x";

    /// <summary>Effects by the name that a place asks for.</summary>
    public List<KeyScenarioMap> _specialScenarios = [];

    [Template("Rewards/Prefabs/GenericReward")]
    public GenericRewardView() : this(Icon("gift", Size)) { }

    public GenericRewardView(SceneObject picture) : base(picture)
    {
        picture.Add(_infoIcon = Card(Blue, 32, 32, Icon("info", 20).At(0, 0)).At(42, 38).Off());
        _amountText = new(picture) { IsShown = false };
        Group(Size, Size, picture, _amountText.SceneObject).With(this);
    }

    public void Initialize(IGenericRewardData reward, GenericRewardOptions options)
    {
        SetReward(reward, options);
        _specialScenarios.Play(options.ScenarioKey);
        _amountText.Write(TextOf(reward));
        _amountText.IsShown = options.ShowsAmount;
        Arrange();
        _infoIcon.Active = !options.HidesInfoIcon && HoldsSomething;
    }

    public override Task CountUp()
    {
        _amountText.IsShown = true;
        return Task.CompletedTask;
    }

    protected override Vector2 ArrangeFor(float height, bool isAmountBeside)
    {
        _infoIcon.Transform.LocalScale = new(Math.Clamp(height, SmallestWithItsInfo, LargestWithItsInfo) / height);
        _infoIcon.Parent?.Get<ClosedChest>()?.SeenAt(height);
        return _amountText.Arrange(height, isAmountBeside);
    }

    /// <summary>Returns an empty text for single rewards.</summary>
    private string TextOf(IGenericRewardData reward) => reward switch
    {
        GenericRewardConfigData { Max: > 0 } promised when promised.Min < promised.Max =>
            $"{_amountFormatter.Format(promised.Min)}-{_amountFormatter.Format(promised.Max)}",
        GenericRewardConfigData { Amount: 0 } => "",
        GenericRewardData or GenericRewardPackData => _rewardAmountPrefix + _amountFormatter.Format(reward.Amount),
        _ => "",
    };
}
