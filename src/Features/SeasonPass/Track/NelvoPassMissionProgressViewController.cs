using Nelvora.Engine.Motion;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Moves the white line down the track, and the track with it. Rewards can be claimed once it has arrived.</summary>
public sealed class NelvoPassMissionProgressViewController(RecyclingList<NelvoPassMissionItemData> list)
{
    private const float _singleMissionDuration = 0.8f, _multipleMissionDuration = 0.5f, LongestSeconds = 1.5f, _ftueMissionDurationScroll = 0.09f;
    private const int kMillisecondsTimeFtueStart = 500;

    /// <summary>The position of the line in the view.</summary>
    private const float _normalizedOffsetFromViewportStart = 0.62f;

    private readonly SeasonPassLine _line = new();
    private Tween<float>? _animationProgressTween;

    public List<NelvoPassMissionItemData> Items { get; private set; } = [];

    /// <summary>Without the vault.</summary>
    private int LastStep => Items.Count - (Items is [.., { elementType: NelvoPassScrollElement.Vault }] ? 2 : 1);

    /// <param name="data">The pass as it is now.</param>
    /// <param name="missionBefore">The mission that the player was on at the last visit.</param>
    /// <param name="vaultBefore">The number of coins in the vault at that time.</param>
    public void ShowInitialProgress(NelvoPassMainPopupViewData data, int missionBefore, int vaultBefore)
    {
        Items = [.. from mission in data.Pass.Config.Missions where !mission.IsBonusVault select new NelvoPassMissionItemData(mission, _line)
        {
            IsLast = mission.MissionIndex == data.Pass.Settings.VaultFirstMissionIndex - 1,
            premiumPassPurchased = data.IsPurchased,
            freeRewardClaimed = IsClaimed(data, mission, isPaid: false),
            paidRewardClaimed = IsClaimed(data, mission, isPaid: true),
            perkAssets = mission.MissionIndex == 0 ? data.PerkAssets : [],
        }];
        if (data.Pass.Config.Missions.Find(static mission => mission.IsBonusVault) is { } first)
        {
            Items.Add(new NelvoPassMissionItemData(first, _line)
            {
                premiumPassPurchased = data.IsPurchased,
                nelvoPassVaultData = new(
                    vaultBefore, NelvoPassUtils.GetAccumulatedBonusVault(data.Pass), data.Pass.Settings.VaultMaxSize,
                    NelvoPassUtils.IsPartialBonusVaultCollectionAllowed(data.Pass),
                    Math.Max(missionBefore, first.MissionIndex), data.Pass.State.MissionIndex),
            });
        }
        _line.Reached = PlaceOf(missionBefore);
        list.SetItems(Items, fromStart: true);
    }

    /// <param name="mission">The one that the player is on: all before it are done.</param>
    public void UpdateMissionProgressInstantly(int mission)
    {
        MoveLineAtOnce(mission);
        ShowWholeRows(_line.Reached);
    }

    /// <summary>Also makes the rewards behind the line claimable. The list stays where it is: the player may be dragging it.</summary>
    public void MoveLineAtOnce(int mission)
    {
        _animationProgressTween?.Kill();
        _line.Reached = PlaceOf(mission);
        Place(_line.Reached);
        for (var i = 0; i < Items.Count; i++)
            (list.RowAt(i) as NelvoPassMissionEntryView)?.ShowReached();
    }

    /// <summary>The vault, where it is in sight.</summary>
    public NelvoPassVaultEntryView? Vault => list.RowAt(Items.Count - 1) as NelvoPassVaultEntryView;

    /// <summary>Puts all coins into the vault at once.</summary>
    public void FillVaultAtOnce()
    {
        Items.LastOrDefault()?.nelvoPassVaultData?.progressUpToDate = true;
        Vault?.CancelAnimations();
    }

    /// <summary>Moves from one mission to another.</summary>
    public async Task ShowProgress(int before, int now, CancellationToken token)
    {
        var (from, to, start) = (PlaceOf(before), PlaceOf(now), list.Scroll);
        if (from >= to)
            return;
        ShowWholeRows(to);
        var end = list.Scroll;
        list.Scroll = start;
        _animationProgressTween = Move.Value(
            from, to, to - from == 1 ? _singleMissionDuration : MathF.Min(_multipleMissionDuration * (to - from), LongestSeconds), line =>
            {
                list.Scroll = float.Lerp(start, end, (line - from) / (to - from));
                Place(line);
            })
            .Ease(Ease.InOutSine)
            .For(list);
        await _animationProgressTween.Done.WaitAsync(token);
        MoveLineAtOnce(now);
    }

    /// <summary>For players who see it for the first time: from all prizes back to the first step.</summary>
    public async Task PlayIntroFtueTutorialAnimation(CancellationToken token)
    {
        _animationProgressTween = Move.Value(LastStep, 0, _ftueMissionDurationScroll * LastStep, Show)
            .Ease(Ease.InOutSine)
            .Delay(kMillisecondsTimeFtueStart / 1000f)
            .For(list);
        Show(LastStep);
        await _animationProgressTween.Done.WaitAsync(token);
    }

    /// <summary>
    /// The locks break from top to bottom, where the player can then claim the bought rewards. The present for buying arrives at the same time.
    /// </summary>
    public async Task UnlockNelvoPassPath(NelvoPassMainPopupViewData data)
    {
        Show(_line.Reached);
        Items.ForEach(item => (item.premiumPassPurchased, item.paidRewardClaimed) = (true, IsClaimed(data, item.Mission, isPaid: true)));
        for (var i = 0; i < Items.Count; i++)
        {
            if (list.RowAt(i) is ISeasonPassRow row)
                await row.Unlock();
        }
    }

    private static bool IsClaimed(NelvoPassMainPopupViewData data, NelvoPassMission mission, bool isPaid) =>
        data.RewardsController.IsRewardAlreadyClaimed(data.RewardsController.GetMissionReward(mission.MissionIndex, isPaid).Id);

    private int PlaceOf(int mission) => Math.Min(mission, LastStep + 1);

    private void Place(float line)
    {
        _line.Place = line;
        for (var i = 0; i < Items.Count; i++)
            (list.RowAt(i) as ISeasonPassRow)?.Follow();
    }

    /// <summary>No row is cut off by the parts above, unless the track ends there.</summary>
    private void ShowWholeRows(float line)
    {
        Show(line);
        list.Scroll = MathF.Ceiling(list.Scroll / NelvoPassMissionEntryView.Height) * NelvoPassMissionEntryView.Height;
    }

    private void Show(float line)
    {
        var row = Math.Clamp((int)line, 0, Items.Count - 1);
        list.ScrollTo(row, _normalizedOffsetFromViewportStart, Math.Min(line - row, 1));
    }
}
