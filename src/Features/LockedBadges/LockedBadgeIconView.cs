/*
 * Draws a grey trophy with a padlock and names the level that unlocks it. Initialize binds the
 * view to the UnlockLevel of its data, so a later change of that number rewrites the title by
 * itself. A tap wiggles the padlock and shows a tooltip with the same level. Showing and tapping
 * also send signals that carry the live op's data.
 */
using Modules.GameElementsAndFeature.Signals;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.GameElementsAndFeature;

/// <summary>A locked picture in the lobby, with the level that unlocks it. A tap only explains this.</summary>
public sealed class LockedBadgeIconView : LobbyIcon
{
    private const string TooltipKey = "LOCKED_BADGE_TOOLTIP";

    private readonly ScenarioBase _lockWiggleScenario;
    private BindableProperty<int>? _unlockLevel;

    /// <summary>Levels are counted from 1, won ones from 0.</summary>
    private int _convertedUnlockLevel;

    [Template("LockedBadgeIcon")]
    public LockedBadgeIconView() : base(TileIcon("trophy").SceneObject, "", Grey)
    {
        SceneObject padlock;
        // Runs before the padlock is added, so the padlock's picture isn't touched; of the others,
        // only the one named "trophy" is grey.
        foreach (var picture in SceneObject.GetAllInChildren<Image>(includeInactive: true))
            picture.IsGrey = picture.SceneObject.Name == "trophy";
        Tile.Add(padlock = Icon("lock", 62).At(34, 12).SceneObject);
        _lockWiggleScenario = [Wiggle(padlock, 14)];
    }

    [Sample("lockedBadge")]
    public static SceneObject AtLevelTwenty()
    {
        var badge = new LockedBadgeIconView();
        badge.UpdateUnlockLevel(19);
        return badge.SceneObject;
    }

    public override bool IsLocked => true;
    protected override bool WorksOffline => true;

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // A view that is initialized again must leave its old property first, or the former badge
        // could still change this title.
        Unbind();
        var badge = (LockedBadgeIconData)data;
        _unlockLevel = badge.UnlockLevel;
        _unlockLevel.ValueChanged += UpdateUnlockLevel;
        // Sets the title from the present value, without waiting for a change.
        UpdateUnlockLevel(_unlockLevel.Value);
        SignalBus.Get<LockedBadgeIconShownSignal>().Invoke(badge.LiveOpData);
    }

    public override void OnClick()
    {
        _lockWiggleScenario.ExecuteSafe();
        // The bundle may have words of its own for it.
        var words = SceneObject.FindBundle()?.Texts?.GetValueOrDefault(TooltipKey) ?? TooltipKey;
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(
            new AddressableAsset(GenericTextTooltip.Address),
            new GenericTextTooltipData((RectTransform)Transform, words, "Unlocks at level {0}", dynamicParams: _convertedUnlockLevel)));
        // The tooltip works without data, but the signal needs it, so it is only sent for a locked
        // badge's data.
        if (IconData is LockedBadgeIconData badge)
            SignalBus.Get<LockedBadgeIconClickedSignal>().Invoke(badge.LiveOpData);
    }

    protected override void OnDestroy() => Unbind();

    private void Unbind()
    {
        if (_unlockLevel != null)
            _unlockLevel.ValueChanged -= UpdateUnlockLevel;
    }

    private void UpdateUnlockLevel(int unlockLevel)
    {
        // A player who has won 19 levels stands at level 20, so 19 gives "Level 20".
        _convertedUnlockLevel = unlockLevel + 1;
        Title.SetLocalization("feature_unlock_lobby_locked_ribbon", "Level {0}", _convertedUnlockLevel);
    }
}
