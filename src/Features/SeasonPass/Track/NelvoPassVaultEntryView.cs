/*
 * Shows the vault row that closes the track: a card to tap with a coin bar, a lock and a short
 * piece of the line. SetData has to run before Follow, SetVaultProgress or a tap, which read the
 * data it stores. Coins won since the last visit are held back until SetVaultProgress lets them
 * flow in. The flag progressUpToDate lives in the row's data, not in the view, so binding the row
 * again doesn't replay them. CancelAnimations binds again too, and shows the current amount only
 * if that flag is already set.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The vault at the end of the track: wins after the last step fill it with coins.</summary>
public sealed class NelvoPassVaultEntryView : Component, ISeasonPassRow
{
    public const float Height = 400;

    private const float _animationDuration = 0.12f, BarWidth = 620;
    private const int MissionsOfBase = 10;

    private readonly SceneObject _vaultLock, _way, _chest;
    private readonly LocalizedText _words;
    private readonly ProgressBarComponent _coins;
    private readonly ScenarioBase _unlockScenario, _progressScenario;
    private NelvoPassMissionItemData _data = null!;

    /// <param name="open">The player taps it.</param>
    public NelvoPassVaultEntryView(Action<NelvoPassMissionItemData> open)
    {
        SceneObject bar;
        Group(NelvoPassMissionEntryView.Width, Height,
            NelvoPassMissionEntryView.Stripe(Dark.Top, 30, 60).Top(0), _way = NelvoPassMissionEntryView.Stripe(Green.Bottom, 20, 60).Top(0),
            Pressable(Card(Gold, 1046, 316,
                _chest = Icon("treasureShell", 270).At(-370, 14), _vaultLock = Icon("lock", 96).At(-290, -74),
                Label("Coin vault", LargeInk, 620).At(130, 104),
                (bar = CountingBar(BarWidth, 64, out _coins, Orange)).At(130, 22), Icon("coin", 96).At(-180, 22),
                _words = Label("", Ink, 660, lines: 2).At(130, -78)), "vault", () => open(_data)).At(0, -20)).With(this);
        // In the middle of the part that the coin doesn't cover.
        NumberOn(bar).At(24, 2);
        bar.Add(new VaultProgressBarTipPositioner(BarWidth, bar.GetInChildren<CommonSlicedFilledImage>(includeInactive: true)!));
        // Hiding the lock as the last step also makes a second Unlock finish at once, since that
        // checks whether the lock is active.
        _unlockScenario = [Sound(SoundFxType.NewNelvoPassUnlock), Pulse(_vaultLock, 1.6f, 0.2f), Hide(_vaultLock)];
        _progressScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Pulse(_chest)];
    }

    /// <summary>The target of flying coins.</summary>
    public Vector3 Mouth => _chest.Transform.Position;

    public void SetData(NelvoPassMissionItemData data)
    {
        _data = data;
        var vault = data.nelvoPassVaultData!;
        // With 200 coins before and 350 now, the bar starts at 200 until the flag is set, and at
        // 350 from then on.
        _coins.SetProgress(vault.progressUpToDate ? vault.currentVaultValue : vault.previousVaultValue, 0, vault.maxVaultValue);
        var words = vault.allowPartialCollect
            ? "Win on after the last step: every step more brings coins"
            : "Fill it to the top, and all the coins are yours";
        _words.SetLocalization(words, words);
        _vaultLock.Active = !data.premiumPassPurchased;
        Follow();
    }

    /// <summary>
    /// This piece is either on or off, not filled by degrees as in the mission rows. It appears
    /// when the line reaches the vault's first mission, and the line goes no further than one place
    /// past the last step.
    /// </summary>
    public void Follow() => _way.Active = _data.Line.Place >= _data.Mission.MissionIndex;

    /// <summary>Coins of one mission arrive. With the first, all that came since the player looked last flow in.</summary>
    public void SetVaultProgress()
    {
        _progressScenario.ExecuteSafe();
        var vault = _data.nelvoPassVaultData!;
        if (vault.progressUpToDate)
            return;
        // Set before the movement starts, so the coins of the next mission only play the sound and
        // the pulse and don't start the bar again.
        vault.progressUpToDate = true;
        var passed = vault.currentMission - vault.previousMissionIndex;
        // Divides 1.2 by the missions passed: four give 0.3 and ten give 0.12. If none was passed,
        // 0.12 is used and the division by zero avoided.
        _coins.MoveAlwaysFor(passed > 0 ? _animationDuration * MissionsOfBase / passed : _animationDuration);
        _coins.ShowProgressAsync(vault.previousVaultValue, vault.currentVaultValue, 0, vault.maxVaultValue).Forget();
    }

    /// <summary>Skips the animation: the vault then shows all its coins.</summary>
    public void CancelAnimations() => SetData(_data);

    /// <summary>
    /// A row bound after the purchase has its lock hidden already, so it returns at once and
    /// doesn't hold up the caller, which awaits the rows in turn.
    /// </summary>
    public Task Unlock() => _vaultLock.Active ? _unlockScenario.ExecuteCommandsSafe() : Task.CompletedTask;
}
