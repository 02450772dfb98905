using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Village;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Lets the player choose a name. It is changed once the server has agreed.</summary>
public sealed class ChooseNamePanel : Panel
{
    private readonly AbstractUsernameChecker _check = new MiddleEasternUsernameChecker();
    private readonly TextInput _field = new() { Name = "Name", MaxLength = PlayerNames.Longest };
    private readonly Label _refusal = new("", Theme.Small with { Size = 14, Color = Theme.Missing }) { TextAlign = Align.Center, MinHeight = 20 };
    private readonly Button _send = new(Vars.read_lok("btnAllRight")) { Name = "Send", AlignX = Align.Center, MinWidth = 160 };

    public ChooseNamePanel() : base(Vars.read_lok("txtYourName"))
    {
        Width = 480;
        Add(_field);
        Add(_refusal);
        Add(_send);
        _field.Changed = Check;
        _field.Submitted = _ => _send.Click();
        _send.Clicked = () => Send().LogFailure();
        _field.Text = PlayerData.PlayerName;
        Check(_field.Text);
    }

    private void Check(string name)
    {
        var answer = _check.Check(name);
        _send.Enabled = answer == AbstractUsernameChecker.Ok;
        _refusal.Text = _send.Enabled || name.Length == 0 ? "" : Vars.read_lok(answer);
    }

    private async Task Send()
    {
        // Enter comes here past the button that is off.
        var name = _field.Text;
        if (!_send.Enabled)
            return;
        _field.Enabled = _send.Enabled = false;
        var answer = await HttpClient.UserUpdateName(name);
        var isRefused = answer.IsRefusal();
        if (!isRefused)
            PlayerData.PlayerName = name;
        if (!this.Exists())
            return;
        _field.Enabled = _send.Enabled = true;
        if (isRefused)
            _refusal.Text = Vars.read_lok("userNameError");
        else
            Close();
    }
}
