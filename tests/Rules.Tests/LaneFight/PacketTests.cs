using System.Numerics;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Rules.Tests.LaneFight;

public sealed class PacketTests
{
    [Fact]
    public void A_card_travels_in_21_bytes()
    {
        var bytes = NetworkActionUtil.CreateCardPlayAction(0, 2, new(1.5f, -1.6f, 3));
        Assert.Equal("05000000" + "00000000" + "02" + "0000C03F" + "CDCCCCBF" + "00004040", Convert.ToHexString(bytes));

        var action = NetworkAction.FromBytes(bytes);
        Assert.Equal(NetworkActionE.CardPlay, action.ActionType);
        Assert.Equal((0, 2, new Vector3(1.5f, -1.6f, 3)), (action.PObject.PlayerID, action.PObject.CardID, action.PObject.SpawnPosition));
    }

    /// <summary>Lengths with the four bytes of the type: whoever plays with another build must find the same.</summary>
    [Fact]
    public void Every_action_has_its_length_and_comes_back_whole()
    {
        var here = new Vector3(1, 2, 3);
        var units = Enumerable.Repeat(CardTypeE.Tank, 8).ToArray();
        SpellTypeE[] spells = [SpellTypeE.Heal, SpellTypeE.Burn];
        (byte[] Bytes, int Payload)[] packets =
        [
            (NetworkActionUtil.CreatePositionAction(0, 1, here, true), 21),
            (NetworkActionUtil.CreateRotationAction(0, 1, 2), 12),
            (NetworkActionUtil.CreateHealthAction(0, 1, 2), 12),
            (NetworkActionUtil.CreateConditionAction(0, 1, ConditionTypeE.Burn, 2), 16),
            (NetworkActionUtil.CreateSpellAction(0, 1, SpellTypeE.Heal, here), 21),
            (NetworkActionUtil.CreateUnitSpawnServerAction(0, 1, 2, CardTypeE.Tank, here), 25),
            (NetworkActionUtil.CreateDeadAction(0, 1, 2), 9),
            (NetworkActionUtil.CreateHitAction(0, 1, 2), 12),
            (NetworkActionUtil.CreateAttackAction(0, 1, 1, 2, 3), 20),
            (NetworkActionUtil.CreateRequestPlayerIdAction(), 0),
            (NetworkActionUtil.CreatePlayerIdAction(1), 4),
            (NetworkActionUtil.CreateSingleTargetSpellAction(0, 1, 1, 2, SpellTypeE.Stun), 20),
            (NetworkActionUtil.CreateCardMoveAction(0, 1, here, false, 7), 22),
            (NetworkActionUtil.CreateCardResetAction(0, 1), 5),
            (NetworkActionUtil.CreateEnergyAction(0, 5), 5),
            (NetworkActionUtil.CreateServerReadyAction(), 0),
            (NetworkActionUtil.CreateClientReadyAction(1), 4),
            (NetworkActionUtil.CreateSpellVisualAction(0, SpellTypeE.Smoke, here), 20),
            (NetworkActionUtil.CreateGameOverAction(9), 4),
            (NetworkActionUtil.CreatePlayerUnitsAction(0, units), 36),
            (NetworkActionUtil.CreatePlayerSpellsAction(0, spells), 12),
            (NetworkActionUtil.CreateEnergyBoosterAction(1, 2, EnergyBooster.States.idle), 6),
            (NetworkActionUtil.CreateSurrenderAction(1), 4),
            (NetworkActionUtil.CreateEnemyNameAction(0, "Ana"), 11),
            (NetworkActionUtil.CreateEnemyNameAction(0, "Đorđe"), 15),
            (NetworkActionUtil.CreatePlayerHasNoUnitsLeft(1), 4),
            (NetworkActionUtil.CreateOpponentDisconnected(), 0),
            (NetworkActionUtil.CreateCallBomber(0, 1, here, 4), 21),
            (NetworkActionUtil.CreateChargeBomber(0, 1, true), 6),
            (NetworkActionUtil.CreateSendEmoji(0, 3704), 8),
            (NetworkActionUtil.CreateSendAvatar(0, 3), 8),
        ];

        foreach (var (bytes, payload) in packets)
        {
            Assert.Equal(payload, bytes.Length - 4);
            var action = NetworkAction.FromBytes(bytes);
            Assert.Equal(bytes, NetworkAction.ToBytes(action.ActionType, action.PObject));
            Assert.ThrowsAny<Exception>(() => NetworkAction.FromBytes([.. bytes[..4], .. new byte[payload == 0 ? 1 : payload - 1]]));
        }
    }

    [Fact]
    public void What_is_incomplete_is_neither_sent_nor_taken()
    {
        Assert.Throws<BadPacketFormatException>(() => NetworkActionUtil.CreatePlayerUnitsAction(0, new CardTypeE[7]));
        Assert.Throws<BadPacketFormatException>(() => NetworkActionUtil.CreateHealthAction(-1, 1, 2));
        Assert.Throws<FormatException>(() => NetworkAction.FromBytes([31, 0, 0, 0]));
        Assert.Throws<FormatException>(() => NetworkAction.FromBytes([17, 0, 0, 0, 255, 255, 255, 255]));
        Assert.Equal(NetworkActionE.Error, NetworkAction.ParseActionType([37, 0, 0, 0]));
        Assert.Equal(NetworkActionE.Error, NetworkAction.ParseActionType([5, 0, 0]));
    }
}
