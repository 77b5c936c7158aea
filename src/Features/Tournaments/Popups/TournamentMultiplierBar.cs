/*
 * Draws a card with one tile for each mission's points multiplier and enlarges the tile of the
 * mission the player has reached. ShowIdleProgress does the work: it throws the old tiles away,
 * builds new ones from the configuration and tells each whether it is the present one. Each tile
 * holds a large and a small card and shows one of them.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows how much the next win counts, among all possible values.</summary>
public sealed class TournamentPopupMultiplierBarComponent : GenericProgressBarComponent
{
    public const float Width = 910, Height = 124;

    private readonly SceneObject _parent = Row(18);
    private readonly List<TournamentMultiplierBarItemView> _multiplierBarItems = [];

    public TournamentPopupMultiplierBarComponent() =>
        Card(
            Violet, Width, Height, Icon("flame", 96).Left(30),
            Folding(Label("Win streak: your next win counts", Words, 292, align: -1), 98).Left(134), _parent.Right(34))
            .With(this);

    public override Task ShowIdleProgress(GenericProgressIdleBarComponentData data)
    {
        // The scene objects have to go before the list is cleared, since the list is what finds
        // them again; otherwise a second call would leave the old tiles beside the new.
        foreach (var item in _multiplierBarItems)
            item.SceneObject.DestroyNow();
        _multiplierBarItems.Clear();
        // If no mission is found this is null, which equals no index, so all tiles stay small.
        var current = GenericProgressUtility.GetMission(data.Config, data.LastMissionIndex)?.MissionIndex;
        foreach (var mission in data.Config.Missions ?? [])
        {
            var item = new TournamentMultiplierBarItemView();
            _parent.Add(item.SceneObject);
            _multiplierBarItems.Add(item);
            item.InitializeMultiplierItem($"x{mission.PointsMultiplier}", mission.MissionIndex == current);
        }
        return Task.CompletedTask;
    }

    public override Task ShowProgress(GenericProgressBarComponentData data) => Task.CompletedTask;
}

/// <summary>The present step is large and golden.</summary>
public sealed class TournamentMultiplierBarItemView : Component
{
    private readonly LocalizedText _activeMultiplierItemText, _inactiveMultiplierItemText;
    private readonly ScenarioBase _showActiveItemScenario, _showInactiveItemScenario;
    private bool _itemIsActive;

    public TournamentMultiplierBarItemView()
    {
        SceneObject active, inactive;
        // The large card is 112 wide in a place of 96, so it reaches 8 beyond each side without
        // moving its neighbours.
        Group(96, 110,
            active = Card(Orange, 112, 112, _activeMultiplierItemText = Label("", Number.On(Orange).At(58), 100)).At(0, 0),
            inactive = Card(Dark, 92, 92, _inactiveMultiplierItemText = Label("", Number.At(50), 84)).At(0, 0)).With(this);
        _showActiveItemScenario = [Hide(inactive), Pop(active)];
        _showInactiveItemScenario = [Only(inactive)];
    }

    public void InitializeMultiplierItem(string itemText, bool currentItemIsActive)
    {
        _itemIsActive = currentItemIsActive;
        (currentItemIsActive ? _activeMultiplierItemText : _inactiveMultiplierItemText).SetNonLocalizedText(itemText);
        (currentItemIsActive ? _showActiveItemScenario : _showInactiveItemScenario).ExecuteSafe();
    }

    protected override void OnEnable()
    {
        // Replays the golden state from the stored flag when the tile is enabled again.
        if (_itemIsActive)
            _showActiveItemScenario.ExecuteSafe();
    }
}
