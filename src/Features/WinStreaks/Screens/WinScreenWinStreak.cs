/*
 * Shows the streak as a tile on the win screen and hands over what the win has earned. Prepare
 * decides whether the tile appears and draws it as it was before the win. Present then moves the
 * count and the bar on by one, and lets a gift rise or opens a chest, depending on LastReward.
 * ShowStreak takes the streak as an argument, so the samples can draw the tile without injected
 * services. The first child of the prize group is what gets handed over, and later steps rely on
 * that.
 */
using Core;
using Data;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Nelvora.Features.WinStreaks.Streak;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.LevelScreens.Win;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WinStreaks.Screens;

/// <summary>The win moves the streak on: how long it is, and how near its next prize.</summary>
public sealed class WinScreenWinStreak : WinScreenWidget
{
    private const string ChestPopup = "WinStreakChestPopup";
    private const float PictureSize = ProgressTile.PictureSize;

    /// <summary>Prizes further away are not looked for.</summary>
    private const int Sight = 30;

    /// <summary>If no prize is promised, the bar leads so many wins further.</summary>
    private const int Outlook = 3;

    private readonly LocalizedText _winsText = Label("", Number.On(Orange).At(50), PictureSize);
    /// <summary>
    /// There is one count for both places: ShowStreak puts it into the flame group, or into the
    /// prize group if no prize is in sight.
    /// </summary>
    private readonly SceneObject _count, _flame = Group(PictureSize, PictureSize), _prize = Group(PictureSize, PictureSize);
    private WinStreakService _streak = null!;
    private IPopupService _popups = null!;
    /// <summary>
    /// What a press on the prize does. While it is null, a press does nothing.
    /// </summary>
    private Action? _explain;
    /// <summary>
    /// Includes the win just made. Prepare sets it, and Present relies on it.
    /// </summary>
    private int _wins;

    [Template(Place + "WinStreak")]
    public WinScreenWinStreak()
    {
        _count = Group(PictureSize, PictureSize, Flame(PictureSize).At(0, 6), _winsText.At(0, -20)).At(0, 0);
        // The field is read at the time of the press, so the button follows later changes of
        // _explain.
        Pressable(_prize, "prize", () => _explain?.Invoke());
        Tile = new ProgressTile("Win streak", _prize, _flame);
        Tile.Whole.With(this);
    }

    /// <summary>
    /// OpenChest asks the popup service for this same name, so the two have to match.
    /// </summary>
    [Template(ChestPopup)]
    public static ChestClaimRewardsPopup ChestOfStreak() => new("Win streak", new());

    [Sample("winScreenStreak")] public static SceneObject Sixth() => InRow(new SampleStreak(6, 8), wins: 6);
    [Sample("winScreenStreakAlone")] public static SceneObject Alone() => InRow(new WinStreakDisabledService(new DefaultTimeProvider()), wins: 41);

    private static SceneObject InRow(IWinStreakService streak, int wins)
    {
        var row = new WinScreenWinStreak();
        row.ShowStreak(streak, wins);
        var tiles = new ProgressTiles(
            new ProgressTile("Level chest", Icon("chest", PictureSize).SceneObject), row.Tile,
            new ProgressTile("Next surprise", Icon("magnet", PictureSize).SceneObject));
        tiles.Arrange();
        return Pieces.Screen(NightSky(), Panel(PopupWidth, 420, tiles.At(0, 0)).At(0, 0));
    }

    [Inject]
    public void Inject(WinStreakService streak, IPopupService popups) => (_streak, _popups) = (streak, popups);

    /// <summary>
    /// Adds up the coins among all gifts of the last reward, including those that the tile doesn't
    /// picture. Without a reward it is 0.
    /// </summary>
    public override int Coins =>
        _streak.LastReward?.giftData.Where(static gift => gift.giftType == GiftType.Coin).Sum(static gift => gift.amount) ?? 0;

    public override ProgressTile Tile { get; }

    public override bool Prepare(WinScreenArguments arguments)
    {
        // With an inactive streak or a count of 0, the tile is neither filled nor shown.
        if (!_streak.IsActive)
            return false;
        _wins = _streak.GetDirectWinStreakCount();
        if (_wins > 0)
            ShowStreak(_streak, _wins);
        return _wins > 0;
    }

    public override async Task Present()
    {
        _winsText.SetNonLocalizedText($"{_wins}");
        ScenarioBase grows = [Haptic(), Meanwhile(Pulse(_count, 1.4f, 0.4f))];
        await grows.ExecuteCommandsSafe();
        // GoalOf finds the same goal as in ShowStreak, so the bar keeps its scale. If the 7th win
        // pays, the bar goes from 6 to 7 of 7.
        await Tile.Bar.ShowProgressAsync(_wins - 1, _wins, 0, GoalOf(_streak, _wins));
        if (_streak.LastReward is { isChest: true } chest)
            await OpenChest(chest);
        else if (_streak.LastReward is { giftData: [var first, ..] })
            await HandOver(first);
    }

    /// <summary>The gift rises out of the tile.</summary>
    private async Task HandOver(GiftData gift)
    {
        // Taken before AddCheck puts a second child into the group.
        var (given, areCoins) = (_prize.Child(0), gift.giftType == GiftType.Coin);
        if (areCoins)
            given.GetInChildren<LocalizedText>()!.SetNonLocalizedText($"+{gift.amount.ToLocalizedIntFormatNumber("N0")}");
        // AddCheck runs while this list is being built, not when its turn comes. The check is
        // therefore added switched off, and the explanation is gone before the gift starts to
        // rise.
        ScenarioBase rises =
        [
            Sound(SoundFxType.GiftSound), Pulse(given, 1.4f, 0.25f), Meanwhile(Shift(given, y: 190, seconds: 0.6f)), Pause(0.35f),
            Meanwhile(Fade(given, 0, 0.3f)), Pop(AddCheck()),
        ];
        var hasRisen = rises.ExecuteCommandsSafe();
        // Coins fly to their counter meanwhile.
        if (!areCoins)
            await hasRisen;
    }

    private async Task OpenChest(WinStreakQuestReward reward)
    {
        var rewards = GenericRewardsData.FromGifts(reward.giftData);
        // The chest opens in the same colour as in the tile.
        rewards.ChestName = $"{reward.Chest}";
        // If no popup comes, the chest stays in the tile without a check.
        if (await _popups.ShowAsync(new AddressableAsset(ChestPopup), rewards) is not { } chest)
            return;
        // The tile is ticked off after the player has closed the chest, not behind the open popup.
        await Nelvora.Engine.Hosting.Wait.Until(() => chest.IsClosed);
        ScenarioBase ticksOff = [Hide(_prize.Child(0)), Pop(AddCheck())];
        ticksOff.ExecuteSafe();
    }

    /// <summary>Takes the place of what was given.</summary>
    private SceneObject AddCheck()
    {
        var check = Icon("check", 84).At(0, 0).SceneObject.Off();
        _prize.Add(check);
        _explain = null;
        return check;
    }

    /// <summary>Shows the streak as it was before the win. Without a prize, its flame stands in the prize's place.</summary>
    private void ShowStreak(IWinStreakService streak, int wins)
    {
        // The search begins with this win itself and covers 30 counts. With 6 wins and a prize at
        // 7, the text says 5 and the bar stands at 5 of 7. With no prize from 6 to 35, the goal is
        // 6 + 3 = 9.
        var next = GoalOf(streak, wins);
        streak.TryGetRewardAtStreak(next, out var reward);
        _winsText.SetNonLocalizedText($"{wins - 1}");
        Tile.Bar.SetProgress(wins - 1, 0, next);
        // Comes before the clearing below: if an earlier call left the count in the prize group,
        // it would be destroyed with the rest.
        _flame.Add(_count);
        while (_prize.ChildCount > 0)
            _prize.Child(0).DestroyNow();
        _explain = null;
        Tile.HasPresent = reward != null;
        if (reward == null)
            _prize.Add(_count);
        else if (reward.isChest)
        {
            _prize.Add(SmallChest(PictureSize, ChestPaints.Of(reward.Chest)).At(0, 0));
            _explain = () => streak.ShowContents(next, reward.giftData, _prize);
        }
        else if (reward.giftData is [var first, ..])
        {
            // Of several gifts without a chest, the first stands for all, here as well as in
            // Present.
            _prize.Add(Group(
                PictureSize, PictureSize, Icon(GiftPictures.Of(first), 76).At(0, 18),
                Label(GiftPictures.AmountOf(first), Ink, PictureSize + 20).At(0, -36)));
            _explain = () => Explain(first);
        }
    }

    /// <summary>New players win boosters here before the game has introduced them. Coins need no words.</summary>
    private void Explain(GiftData gift)
    {
        // The picture's name in lower case is the key. A gift without an entry gets no bubble.
        if (new FeatureUnlockDataAsset().GetFeatureTypeToViewData(GiftPictures.Of(gift).ToLowerInvariant()) is { } booster)
            new CreateTextBubbleDisplayerWithLocalizedTextCommand(
                LocalizationUtil.GetTranslation(booster.Explanation), _prize, new(0, 40), (BubbleSide.Of(_prize, heightLimit: 3, widthLimit: 3).X, 1))
                .Execute();
    }

    /// <summary>The win that pays next, or that has just paid.</summary>
    private static int GoalOf(IWinStreakService streak, int wins) =>
        Enumerable.Range(wins, Sight).FirstOrDefault(count => streak.TryGetRewardAtStreak(count, out _), wins + Outlook);
}
