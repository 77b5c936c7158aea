using Modules.SuperBooster;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

public sealed record SuperBoosterIconData(SuperBoosterAccumulationData AccumulationData, string RequestFrom, Action AskForMore) : IIconData
{
    public string Id => SuperBoosterIconView.Address;
    public int Priority => -1;
}

/// <summary>The badge in the lobby: the flame burns once enough wins have charged the super booster. New ones are seen to arrive.</summary>
public sealed class SuperBoosterIconView : LobbyIcon
{
    public const string Address = "SuperBoosterBadge";

    private readonly LocalizedText _gain;
    private readonly Image _flame;
    private readonly ScenarioBase _accumulationScenario;
    private SuperBoosterAccumulationData _wins;
    private int _streakCache = -1;

    [Template(Address)]
    public SuperBoosterIconView() : this(Icon("flame", 112)) { }

    private SuperBoosterIconView(Image flame) : base(Group(160, 160, HolePicture(130, 48).At(0, -26), flame.At(0, 8)).At(0, 0), "Speed")
    {
        _flame = flame;
        SceneObject.Add((_gain = Label("", Number.At(76), 200).At(0, 0)).Off());
        _accumulationScenario = [Pop(_gain), Meanwhile(Pulse(SceneObject)), Meanwhile(Move(_gain, y: 60, seconds: 0.5f)), Wait(0.4f), Fade(_gain, 0)];
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        _wins = ((SuperBoosterIconData)data).AccumulationData;
        // What a level has brought is left for the animation.
        if (_streakCache < 0 || ((SuperBoosterIconData)data).RequestFrom != "LobbyReturn")
            UpdateViewInstant();
    }

    public bool CanShow(SuperBoosterAccumulationData wins) => wins.Streak > _streakCache;

    public async Task UpdateViewWithAnimationAsync()
    {
        var earned = _wins.Streak - _streakCache;
        if (earned > 0)
        {
            _gain.SetNonLocalizedText($"+{earned}");
            await _accumulationScenario.ExecuteCommandsSafe();
        }
        UpdateViewInstant();
    }

    public override void OnClick()
    {
        base.OnClick();
        SignalBus.Get<SuperBoosterBadgeClickedSignal>().Invoke(SuperboosterService.SuperChameleon);
        (IconData as SuperBoosterIconData)?.AskForMore();
    }

    private void UpdateViewInstant()
    {
        _streakCache = _wins.Streak;
        _flame.IsGrey = _wins.Streak < _wins.MaxStreak;
    }
}
