using Nelvora.Engine.Views;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime
{
    /// <summary>Shows the points or wins that the event would count if this level were won.</summary>
    public abstract class AreYouSureContentItemView : Component, IAreYouSureContentItemView
    {
        protected const float Size = 190;

        public void Init(IAreYouSureContentItemData itemData)
        {
            if (itemData is not TournamentAreYouSureContentItemData data)
                return;
            Show(data);
            SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(data.EventId, TournamentAnalyticTriggerType.AreYouSurePopupDisplayed, ""));
        }

        protected abstract void Show(TournamentAreYouSureContentItemData data);

        /// <summary>A prize that the player doesn't have yet. The tag says so.</summary>
        protected static SceneObject InReach(SceneObject picture, LocalizedText amount, string how = "After a win") =>
            Group(Size, Size + 60, picture.Top(0), amount.Bottom(0), Tag(how, Size, Green, 56).Top(-34).Whole);
    }

    /// <summary>The multiplier that a win would reach, for the one after it.</summary>
    public sealed class TournamentAreYouSureContentItemView : AreYouSureContentItemView
    {
        private readonly LocalizedText _multiplierText;

        [Template("TournamentAreYouSureItem")]
        public TournamentAreYouSureContentItemView() =>
            InReach(Icon("trophy", Size), _multiplierText = Label("", Number.At(70), Size + 40), "Keep winning").With(this);

        /// <summary>For the older screen: a picture, and the thing that would be lost.</summary>
        [Template("TournamentAreYouSure")]
        public static SceneObject Older() =>
            Group(600, 400, Icon("trophy", 252).Top(0), Label("You will lose your win streak in the tournament!", LargeInk, 600, lines: 2).Bottom(0));

        protected override void Show(TournamentAreYouSureContentItemData data) => _multiplierText.SetNonLocalizedText($"X{data.Amount}");
    }
}

namespace Quillfen.Nelvora.Tournament.Croc
{
    using Runtime;

    /// <summary>The step that the next win would reach.</summary>
    public sealed class CrocAreYouSureContentItemView : AreYouSureContentItemView
    {
        private readonly LocalizedText _amountText;

        [Template("StreakQuestAreYouSureItem")]
        public CrocAreYouSureContentItemView() => InReach(Icon("stalk", Size), _amountText = Label("", Number.At(70), Size + 40)).With(this);

        protected override void Show(TournamentAreYouSureContentItemData data) => _amountText.SetNonLocalizedText($"{data.Amount}/{data.Total}");
    }
}

namespace Quillfen.Nelvora.Tournament.Runtime.Modules.TournamentsLiveOp.Runtime.View.Race
{
    using Tournament.Runtime;

    /// <summary>The stone that the next win would reach, with the picture of the round.</summary>
    public sealed class RaceAreYouSureContentItemView : AreYouSureContentItemView
    {
        private readonly LocalizedText _amountText;
        private readonly SceneObject[] _iconsPerRound = [Icon("flag", Size), Icon("rocket", Size), Icon("trophy", Size)];

        [Template("RaceAreYouSureItem")]
        public RaceAreYouSureContentItemView() =>
            InReach(Group(Size, Size, _iconsPerRound), _amountText = Label("", Number.At(70), Size + 40)).With(this);

        protected override void Show(TournamentAreYouSureContentItemData data)
        {
            _amountText.SetNonLocalizedText($"{data.Amount}/{data.Total}");
            foreach (var (index, icon) in _iconsPerRound.Index())
                icon.Active = index == Math.Clamp(data.CurrentRound - 1, 0, _iconsPerRound.Length - 1);
        }
    }
}
