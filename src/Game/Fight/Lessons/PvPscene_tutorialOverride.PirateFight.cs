using System.Collections;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The pirates attack: a full hand, and enemies for as long as it takes. Who wins has learned it all.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    public IEnumerator Scenario3C()
    {
        HideEnergyObject();
        yield return WaitForLoadingClosed();
        yield return WaitForSecondsC(1);

        ShowEnergyObject();
        GiveUnitToPlayer(CardTypeE.OrangeCatapult, 0, firstShow: true);
        ShowCards();
        yield return GeneralTalkC("txt_tutorial_text3_1");
        ShowBigIcon();
        yield return GeneralTalkC("txt_tutorial_text3_2", hideGen: true);
        ShowUnitType();
        Unpause();

        GiveUnitToPlayer(CardTypeE.CookieSquadBody, 1);
        GiveUnitToPlayer(CardTypeE.ShieldedVehicleSaltGun, 2);
        GiveUnitToPlayer(CardTypeE.Flamethrower, 3);
        StartEnergyFilling();
        GiveFullControl();
        yield return SpawningEnemiesC(EnemySpawnRandomCardC);
    }
}
