/*
 * Turns plain arguments into the bytes of one packet, with a method for each kind of message. Each
 * fills only the fields that its message needs in a new PacketObject and hands it to Bytes, which
 * has NetworkAction put the type in front. Nothing is kept between calls and nothing is sent here:
 * the caller passes the array on. MatchController.Apply is where a player's requests are read
 * again, and it drops most of those whose player number is not the sender's side.
 */
using System.Numerics;
using System.Text;
using Velmor.Rules.LaneFight;

namespace Zurazar;

/// <summary>Makes the packets of the fight, ready to be sent.</summary>
public static class NetworkActionUtil
{
    /// <summary>
    /// Whether the unit has a target travels with its position, so the receiver learns both at
    /// once.
    /// </summary>
    public static byte[] CreatePositionAction(int pPlayerId, int pUnitId, Vector3 pPosition, bool pHasAttackTarget) => Bytes(
        NetworkActionE.Position,
        new() { PlayerID = pPlayerId, UnitID = pUnitId, UnitPosition = pPosition, HasAttackTarget = pHasAttackTarget });

    public static byte[] CreateRotationAction(int pPlayerId, int pUnitId, float pRotation) =>
        Bytes(NetworkActionE.Rotation, new() { PlayerID = pPlayerId, UnitID = pUnitId, UnitRotation = pRotation });

    public static byte[] CreateHealthAction(int pPlayerId, int pUnitId, float pHealth) =>
        Bytes(NetworkActionE.Health, new() { PlayerID = pPlayerId, UnitID = pUnitId, UnitHealth = pHealth });

    /// <summary>
    /// The amount goes into the packet as the condition's duration.
    /// </summary>
    public static byte[] CreateConditionAction(int pPlayerId, int pUnitId, ConditionTypeE pConditionType, float pAmount) => Bytes(
        NetworkActionE.Condition,
        new() { PlayerID = pPlayerId, UnitID = pUnitId, ConditionType = pConditionType, ConditionDuration = pAmount });

    /// <summary>
    /// The slot travels as SpellID. With a guest, CastSpell compares the kind with what lies in
    /// that slot, so the two must belong together.
    /// </summary>
    public static byte[] CreateSpellAction(int pPlayerId, byte pSlot, SpellTypeE pSpellType, Vector3 pPosition) => Bytes(
        NetworkActionE.Spell,
        new() { PlayerID = pPlayerId, SpellID = pSlot, SpellType = pSpellType, SpellPosition = pPosition });

    /// <summary>
    /// The card is a place in the deck, not a kind of unit. The controller ignores a position that
    /// is not finite and drops its height.
    /// </summary>
    public static byte[] CreateCardPlayAction(int pPlayerId, byte pCardId, Vector3 pPosition) =>
        Bytes(NetworkActionE.CardPlay, new() { PlayerID = pPlayerId, CardID = pCardId, SpawnPosition = pPosition });

    /// <summary>
    /// With pAttacking the controller reads the enemy's number, otherwise the position. The
    /// position must be finite in both cases, or the order is not heard.
    /// </summary>
    public static byte[] CreateCardMoveAction(
        int pPlayerId, byte pCardId, Vector3 pPosition, bool pAttacking, int pEnemyUnitId) => Bytes(
        NetworkActionE.CardMove,
        new() { PlayerID = pPlayerId, CardID = pCardId, SpawnPosition = pPosition, AttackEnemy = pAttacking, EnemyUnitID = pEnemyUnitId });

    /// <summary>
    /// The card says which place in the deck the unit belongs to, the type what it is.
    /// </summary>
    public static byte[] CreateUnitSpawnServerAction(
        int pPlayerId, int pUnitId, byte pCardId, CardTypeE pCardType, Vector3 pPosition) => Bytes(
        NetworkActionE.UnitSpawnServer,
        new() { PlayerID = pPlayerId, UnitID = pUnitId, CardID = pCardId, CardType = pCardType, SpawnPosition = pPosition });

    public static byte[] CreateDeadAction(int pPlayerId, int pUnitId, byte pCardId) =>
        Bytes(NetworkActionE.Dead, new() { PlayerID = pPlayerId, UnitID = pUnitId, CardID = pCardId });

    public static byte[] CreateHitAction(int pPlayerId, int pUnitId, float pAmount) =>
        Bytes(NetworkActionE.Hit, new() { PlayerID = pPlayerId, UnitID = pUnitId, DamageAmount = pAmount });

    /// <summary>
    /// The first pair of numbers is the attacker, the second its target. A hit uses the same damage
    /// field but names one unit only.
    /// </summary>
    public static byte[] CreateAttackAction(
        int pPlayerId, int pUnitId, int pEnemyPlayerId, int pEnemyUnitId, float pDamageAmount) => Bytes(
        NetworkActionE.Attack,
        new() { PlayerID = pPlayerId, UnitID = pUnitId, EnemyPlayerID = pEnemyPlayerId, EnemyUnitID = pEnemyUnitId, DamageAmount = pDamageAmount });

    public static byte[] CreateRequestPlayerIdAction() =>
        Bytes(NetworkActionE.RequestPlayerID, new());

    public static byte[] CreatePlayerIdAction(int pPlayerId) =>
        Bytes(NetworkActionE.SendPlayerID, new() { PlayerID = pPlayerId });

    public static byte[] CreateSingleTargetSpellAction(
        int pPlayerId, int pUnitId, int pEnemyPlayerId, int pEnemyUnitId, SpellTypeE pSpellType) => Bytes(
        NetworkActionE.SpellSingleTarget,
        new() { PlayerID = pPlayerId, UnitID = pUnitId, EnemyPlayerID = pEnemyPlayerId, EnemyUnitID = pEnemyUnitId, SpellType = pSpellType });

    /// <summary>
    /// The controller sends this type when it refuses a card in a fight with a guest, and the
    /// energy right after it.
    /// </summary>
    public static byte[] CreateCardResetAction(int pPlayerId, byte pCardId) =>
        Bytes(NetworkActionE.CardReset, new() { PlayerID = pPlayerId, CardID = pCardId });

    public static byte[] CreateEnergyAction(int pPlayerId, byte pEnergyAmount) =>
        Bytes(NetworkActionE.Energy, new() { PlayerID = pPlayerId, Energy = pEnergyAmount });

    /// <summary>
    /// Names no player. The controller sends this type twice: at the start as a question, and again
    /// when both sides are ready and the clock may run.
    /// </summary>
    public static byte[] CreateServerReadyAction() =>
        Bytes(NetworkActionE.ServerReady, new());

    /// <summary>
    /// Send the deck and the spells before this: once a side is ready, the controller leaves both
    /// as they are.
    /// </summary>
    public static byte[] CreateClientReadyAction(int pPlayerId) =>
        Bytes(NetworkActionE.ClientReady, new() { PlayerID = pPlayerId });

    /// <summary>
    /// Unlike the request for a spell it has no slot, as it only tells both sides what was cast and
    /// where.
    /// </summary>
    public static byte[] CreateSpellVisualAction(int pPlayerId, SpellTypeE pSpellType, Vector3 pPosition) =>
        Bytes(NetworkActionE.SpellVisual, new() { PlayerID = pPlayerId, SpellType = pSpellType, SpellPosition = pPosition });

    /// <summary>
    /// The order matters, since a card is later played by its place here. The controller puts 0 in
    /// place of a kind it does not know.
    /// </summary>
    public static byte[] CreatePlayerUnitsAction(int pPlayerId, CardTypeE[] pUnits) =>
        Bytes(NetworkActionE.PlayerUnits, new() { PlayerID = pPlayerId, PlayerUnits = pUnits });

    public static byte[] CreatePlayerSpellsAction(int pPlayerId, SpellTypeE[] pSpells) =>
        Bytes(NetworkActionE.PlayerSpells, new() { PlayerID = pPlayerId, PlayerSpells = pSpells });

    /// <summary>
    /// The number is the loser's, or MatchController.Draw when nobody lost.
    /// </summary>
    public static byte[] CreateGameOverAction(int pPlayerId) =>
        Bytes(NetworkActionE.GameOver, new() { PlayerID = pPlayerId });

    public static byte[] CreateEnergyBoosterAction(byte pEnergy1, byte pEnergy2, EnergyBooster.States pStates) =>
        Bytes(NetworkActionE.EnergyBooster, new() { EnergyScore1 = pEnergy1, EnergyScore2 = pEnergy2, EnergyStates = pStates });

    /// <summary>
    /// The controller ends the match with the sender as the loser.
    /// </summary>
    public static byte[] CreateSurrenderAction(int pPlayerId) =>
        Bytes(NetworkActionE.Surrender, new() { PlayerID = pPlayerId });

    /// <summary>
    /// The length counts UTF-8 bytes, not characters: "Zoë" has three characters but gives 4.
    /// </summary>
    public static byte[] CreateEnemyNameAction(int pPlayerId, string pName) => Bytes(
        NetworkActionE.EnemyName,
        new() { PlayerID = pPlayerId, EnemyNameLength = Encoding.UTF8.GetByteCount(pName), EnemyName = pName });

    public static byte[] CreatePlayerHasNoUnitsLeft(int pPlayerId) =>
        Bytes(NetworkActionE.PlayerHasNoUnits, new() { PlayerID = pPlayerId });

    /// <summary>
    /// Needs no player number, as the controller sends this type only to the side that stays, just
    /// before the end of the match.
    /// </summary>
    public static byte[] CreateOpponentDisconnected() =>
        Bytes(NetworkActionE.OpponentDisconnected, new());

    public static byte[] CreateCallBomber(int pPlayerId, byte pCardID, Vector3 pSpawnPosition, float pRange) => Bytes(
        NetworkActionE.CallBomber,
        new() { PlayerID = pPlayerId, CardID = pCardID, SpawnPosition = pSpawnPosition, Range = pRange });

    /// <summary>
    /// Gives the same bytes as CreateCallBomber, type included, so a receiver cannot tell the two
    /// apart.
    /// </summary>
    public static byte[] CreateCallBombe(int pPlayerId, byte pCardID, Vector3 pSpawnPosition, float pRange) =>
        CreateCallBomber(pPlayerId, pCardID, pSpawnPosition, pRange);

    public static byte[] CreateChargeBomber(int pPlayerId, byte pCardID, bool pCharged) =>
        Bytes(NetworkActionE.ChargeBomber, new() { PlayerID = pPlayerId, CardID = pCardID, Charged = pCharged });

    /// <summary>
    /// The controller passes emojis and avatars on to both sides, so the sender gets his own back.
    /// </summary>
    public static byte[] CreateSendEmoji(int pPlayerId, int pEmojiId) =>
        Bytes(NetworkActionE.SendEmoji, new() { PlayerID = pPlayerId, EmojiID = pEmojiId });

    public static byte[] CreateSendAvatar(int pPlayerId, int pAvatarID) =>
        Bytes(NetworkActionE.PlayerAvatar, new() { PlayerID = pPlayerId, AvatarID = pAvatarID });

    /// <summary>
    /// The type also decides how PacketObject lays out the fields, so it must fit the ones that
    /// were filled.
    /// </summary>
    private static byte[] Bytes(NetworkActionE type, PacketObject fields) => NetworkAction.ToBytes(type, fields);
}
