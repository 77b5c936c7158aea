using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime
{
    /// <summary>What the event would count if this level were won.</summary>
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
    }

    /// <summary>The multiplier that the next win would reach.</summary>
    public sealed class TournamentAreYouSureContentItemView : AreYouSureContentItemView
    {
        private readonly LocalizedText _multiplierText;

        [Template("TournamentAreYouSureItem")]
        public TournamentAreYouSureContentItemView() => Group(Size, Size + 60, Icon("trophy", Size).Top(0), (_multiplierText = Label("", Number.At(70), Size + 40)).Bottom(0)).With(this);

        /// <summary>For the older screen: a picture, and what is lost.</summary>
        [Template("TournamentAreYouSure")]
        public static SceneObject Older() => Group(600, 400, Icon("trophy", 300).Top(0), Label("You will lose your win streak in the tournament!", LargeInk, 600, lines: 2).Bottom(0));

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
        public CrocAreYouSureContentItemView() => Group(Size, Size + 60, Icon("leaf", Size).Top(0), (_amountText = Label("", Number.At(70), Size + 40)).Bottom(0)).With(this);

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
        public RaceAreYouSureContentItemView() => Group(Size, Size + 60, Group(Size, Size, _iconsPerRound).Top(0), (_amountText = Label("", Number.At(70), Size + 40)).Bottom(0)).With(this);

        protected override void Show(TournamentAreYouSureContentItemData data)
        {
            _amountText.SetNonLocalizedText($"{data.Amount}/{data.Total}");
            foreach (var (index, icon) in _iconsPerRound.Index())
                icon.Active = index == Math.Clamp(data.CurrentRound - 1, 0, _iconsPerRound.Length - 1);
        }
    }
}
