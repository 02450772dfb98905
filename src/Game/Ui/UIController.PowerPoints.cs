using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Ui;

public partial class UIController
{
    /// <summary>The player's power points as last read; counted against <see cref="PlayerData.medalPointsRequirement"/>.</summary>
    public int PowerPoints { get; private set; }

    /// <summary>Reads the power points once no record is being applied.</summary>
    public void SetPwrPoints() => Run(ReadPowerPoints());

    private IEnumerator ReadPowerPoints()
    {
        yield return Wait.While(() => PlayerData.IsSyncing);
        PowerPoints = Math.Max(0, PlayerData.GetValueForID(Vars.CounterPowerPoints));
    }
}
