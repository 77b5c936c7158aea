using Modules.SuperBooster;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.ProgressBars;
using Quillfen.Nelvora.Common.Common;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

public sealed record SuperBoosterIconData(SuperBoosterAccumulationData AccumulationData, string RequestFrom, Action AskForMore)
    : IIconData, IGenericProgressData
{
    public string Id => SuperBoosterConsts.SuperBoosterBadge;
    public int Priority => -1;

    /// <summary>The number of wins on the badge. New ones arrive with an animation.</summary>
    public BindableProperty<int> Progress { get; } = new();
    public BindableProperty<int> TargetProgress { get; } = new() { Value = AccumulationData.MaxStreak };
}

/// <summary>
/// The badge in the lobby: how many wins have charged the super booster, and a winged shoe that takes on colour once they are enough.
/// </summary>
public sealed class SuperBoosterIconView : LobbyIcon
{
    private const float animationDuration = 1;

    private readonly IconGain _gain;
    private readonly ProgressBarComponent _progress;
    private readonly Image _shoe;
    private readonly ScenarioBase _accumulationScenario;
    private int streakCache = -1;

    protected override bool WorksOffline => true;

    private SuperBoosterIconData Data => (SuperBoosterIconData)IconData!;

    [Template(SuperBoosterConsts.SuperBoosterBadge)]
    public SuperBoosterIconView() : this(Icon("wingedShoe", 118)) { }

    private SuperBoosterIconView(Image shoe)
        : base(Group(TilePicture, TilePicture, HolePicture(128, 45).At(0, -22), shoe.At(0, 16)), "Super booster")
    {
        _shoe = shoe;
        Tile.Add(TileBar(out _progress));
        _progress.MoveAlwaysFor(animationDuration);
        _gain = AddGain("wingedShoe");
        _accumulationScenario = [Meanwhile(Pulse(Tile)), Call(_gain.Show)];
    }

    [Sample("superBoosterIcon")]
    public static SceneObject OneOfThree()
    {
        var (icon, data) = (new SuperBoosterIconView(), new SuperBoosterIconData(new(1, 1, 3), "AppLoad", static () => { }));
        foreach (var part in icon.SceneObject.GetAllInChildren<IIconViewComponent>(includeInactive: true))
            part.Initialize(data);
        return icon.SceneObject;
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // Starts with the old number, so that the animation can add the last level's win.
        UpdateViewInstant(streakCache < 0 || Data.RequestFrom != "LobbyReturn" ? Data.AccumulationData.Streak : streakCache);
    }

    public bool CanShow(SuperBoosterAccumulationData wins) => wins.Streak > streakCache;

    public async Task UpdateViewWithAnimationAsync()
    {
        var current = Data.AccumulationData.Streak;
        var earned = current - streakCache;
        if (earned > 0)
        {
            _gain.Amount.SetNonLocalizedText($"+{earned}");
            await _accumulationScenario.ExecuteCommandsSafe();
        }
        // Right after "+1", or the number would seem to be wrong until the bar has filled.
        Data.Progress.Value = current;
        if (earned != 0)
            await _progress.ShowProgressAsync(current - earned, current, 0, Data.AccumulationData.MaxStreak);
        UpdateViewInstant(current);
    }

    public override void OnClick()
    {
        base.OnClick();
        SignalBus.Get<SuperBoosterBadgeClickedSignal>().Invoke(SuperBoosterConsts.SuperChameleon);
        Data.AskForMore();
    }

    private void UpdateViewInstant(int current)
    {
        streakCache = Data.Progress.Value = current;
        _shoe.IsGrey = current < Data.AccumulationData.MaxStreak;
    }
}
