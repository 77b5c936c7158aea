using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;

namespace Nelvora.Game.Calendar;

/// <summary>Interrupts a daily level at intervals. Whether an advertisement is really shown, their manager decides.</summary>
/// <param name="showInter">True if one was asked for.</param>
public sealed class InGameAdsController(ITimeProvider time, Func<bool>? showInter = null) : IService, ITickable
{
    private readonly Func<bool> _showInter = showInter ?? (static () => AdsManager.Instance.ShowInter(ignoreConditions: true));
    private DateTime dateTime;
    private int inLevelInterstitialFrequencyAsSeconds, currentShownInterCount;
    private bool started, _isDaily;

    public Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += OnLevelInitialize;
        EventManager.LevelReviveEvent += OnLevelRevive;
        EventManager.LevelFailEvent += OnLevelOver;
        EventManager.LevelWinEvent += OnLevelOver;
        EventManager.LevelCancelledEvent += OnLevelOver;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        EventManager.LevelReviveEvent -= OnLevelRevive;
        EventManager.LevelFailEvent -= OnLevelOver;
        EventManager.LevelWinEvent -= OnLevelOver;
        EventManager.LevelCancelledEvent -= OnLevelOver;
        return Task.CompletedTask;
    }

    public void Tick()
    {
        if (!started)
            return;
        var now = time.UtcNow;
        if ((now - dateTime).TotalSeconds <= inLevelInterstitialFrequencyAsSeconds)
            return;
        dateTime = now;
        if (_showInter())
            currentShownInterCount++;
    }

    private void OnLevelInitialize(LevelEntranceDetails details)
    {
        _isDaily = details.gameState == GameState.DAILYQUEST;
        started = false;
        currentShownInterCount = 0;
        StartTimer();
    }

    /// <summary>A level whose last goal is already swallowed is won while it is revived, before this is heard.</summary>
    private void OnLevelRevive(LevelReviveParams revived)
    {
        if (LevelManager.Instance?.levelState != LevelState.LevelWon)
            StartTimer();
    }
    private void OnLevelOver(object end) => PauseTimer();
    private void PauseTimer() => started = false;

    /// <summary>
    /// The configured maximum only decides whether a revived level is interrupted again. Until the level ends,
    /// <see cref="Tick"/> asks after each interval.
    /// </summary>
    private void StartTimer()
    {
        if (!_isDaily || !QuestData.GetShowInterstitialInLevel() || currentShownInterCount >= QuestData.GetInLevelMaxInterstitial())
            return;
        dateTime = time.UtcNow;
        started = true;
        inLevelInterstitialFrequencyAsSeconds = QuestData.GetInLevelInterstitialFrequencyAsSeconds();
    }
}

[RootInstaller]
public sealed class InGameAdsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<InGameAdsController>().AsInterfaces().Single().Eager();
}
