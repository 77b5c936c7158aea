/*
 * Leaves out the Account row, gives "Menu" as its place in reports, and reports a click on "X"
 * before closing, also when the back key closes it from the main list.
 */
using Nelvora.Engine.Views;

namespace UI.ScreenNS.SettingsNs;

/// <summary>The settings behind the menu, which has the account already.</summary>
public sealed class SettingsPopUpV3 : SettingsPopUpBase
{
    public const string ScreenName = "SettingsPopUpV3";

    [Template(ScreenName)]
    public SettingsPopUpV3() : base(hasAccount: false) { }

    protected override string PlayerIdSource => "Menu";

    public override string GetName() => ScreenName;

    public override void OnExitButtonDown()
    {
        ReportClick("X");
        base.OnExitButtonDown();
    }
}
