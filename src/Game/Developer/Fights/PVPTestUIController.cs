/*
 * Shows a panel that first offers two roles and then, once one is chosen, the inputs for it.
 * ChooseMaster and ChooseSlave set the role and call Show, which switches between the two steps;
 * ReturnToSelect goes back to the first. The role can be read from outside, but only the panel
 * sets it.
 */
using Velmor.Engine.Ui;

namespace Zurazar;

/// <summary>Asks who runs a fight of two machines, and where. Nothing begins from here.</summary>
public sealed class PVPTestUIController : Panel
{
    private readonly Button _masterButton, _slaveButton, _startButton, _backButton;
    private readonly TextInput _hostnameInput = new("Host") { Name = "HostnameInput" };
    private readonly TextInput _portInput = new("Port") { Name = "PortInput" };

    public PVPTestUIController() : base("Role")
    {
        Width = 420;
        _masterButton = new("Master") { Name = "MasterButton", Clicked = ChooseMaster };
        _slaveButton = new("Slave") { Name = "SlaveButton", Clicked = ChooseSlave };
        _startButton = new("Start") { Name = "StartButton", Clicked = StartGame };
        _backButton = new("Back", ButtonKind.Quiet) { Name = "BackButton", Clicked = ReturnToSelect };
        // The order here is the order in which the parts are added to the panel.
        foreach (var part in new Widget[] { _masterButton, _slaveButton, _hostnameInput, _portInput, _startButton, _backButton })
            Add(part);
        // Starts at the first step, with the inputs hidden, before the panel is ever opened.
        ReturnToSelect();
    }

    /// <summary>
    /// Never true together with slave, as both are set in one assignment. Both are false until a
    /// role is chosen, and going back leaves them as they were.
    /// </summary>
    public bool master { get; private set; }

    public bool slave { get; private set; }

    public void ChooseMaster()
    {
        (master, slave) = (true, false);
        // Called after the roles are set, because Show reads slave to decide on the host's field.
        Show(isChosen: true);
    }

    public void ChooseSlave()
    {
        (master, slave) = (false, true);
        Show(isChosen: true);
    }

    /// <summary>The lobby begins fights.</summary>
    public void StartGame()
    {
    }

    public void ReturnToSelect() => Show(isChosen: false);

    private void Show(bool isChosen)
    {
        // The role buttons and the rest are never visible at once.
        _masterButton.Active = _slaveButton.Active = !isChosen;
        _startButton.Active = _backButton.Active = _portInput.Active = isChosen;
        // Only the slave has to name a host, since it is the one that joins; the master sees just
        // the port.
        _hostnameInput.Active = isChosen && slave;
    }
}
