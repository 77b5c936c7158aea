using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The vault at the end of the track: what is won after the last step fills it with coins.</summary>
public sealed class NelvoPassVaultEntryView : Component, INelvoPassRow
{
    public const float Height = 400;

    private const float _animationDuration = 1.2f;

    private readonly SceneObject _vaultLock, _way;
    private readonly LocalizedText _words;
    private readonly ProgressBarComponent _coins;
    private readonly ScenarioBase _unlockScenario, _progressScenario;
    private NelvoPassMissionItemData _data = null!;
    private int _shown = -1;

    /// <param name="open">The player taps it.</param>
    public NelvoPassVaultEntryView(Action<NelvoPassMissionItemData> open)
    {
        SceneObject chest;
        Group(NelvoPassMissionEntryView.Width, Height,
            NelvoPassMissionEntryView.Stripe(Dark.Top, 30, 60).Top(0), _way = NelvoPassMissionEntryView.Stripe(Green.Bottom, 20, 60).Top(0),
            Pressable(Card(Gold, 1046, 316,
                chest = Icon("chestOpen", 270).At(-370, 14), _vaultLock = Icon("lock", 96).At(-290, -74),
                Label("Coin vault", LargeInk, 620).At(130, 104),
                CountingBar(620, 64, out _coins, Orange).At(130, 22), Icon("coin", 96).At(-180, 22),
                _words = Label("", Ink, 660, lines: 2).At(130, -78)), "vault", () => open(_data)).At(0, -20)).With(this);
        _coins.OverrideDuration(_animationDuration, _animationDuration);
        _unlockScenario = [Sound(SoundFxType.NewNelvoPassUnlock), Pulse(_vaultLock, 1.6f, 0.2f), Hide(_vaultLock)];
        _progressScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Pulse(chest)];
    }

    public void SetData(NelvoPassMissionItemData data)
    {
        _data = data;
        var vault = data.nelvoPassVaultData!;
        if (_shown < 0)
            _shown = vault.previousVaultValue;
        _coins.SetProgress(_shown, 0, vault.maxVaultValue);
        var words = vault.allowPartialCollect ? "Win on after the last step: every step more brings coins" : "Fill it to the top, and all the coins are yours";
        _words.SetLocalization(words, words);
        _vaultLock.Active = !data.premiumPassPurchased;
        Follow();
    }

    /// <summary>What came since the player looked last flows in once the track has got here.</summary>
    public void Follow()
    {
        _way.Active = _data.Line.Place >= _data.Mission.MissionIndex;
        if (!_way.Active || _shown == _data.nelvoPassVaultData!.currentVaultValue)
            return;
        var before = _shown;
        _shown = _data.nelvoPassVaultData.currentVaultValue;
        _progressScenario.ExecuteSafe();
        _coins.ShowProgressAsync(before, _shown, 0, _data.nelvoPassVaultData.maxVaultValue).Forget();
    }

    public Task Unlock() => _vaultLock.Active ? _unlockScenario.ExecuteCommandsSafe() : Task.CompletedTask;
}
