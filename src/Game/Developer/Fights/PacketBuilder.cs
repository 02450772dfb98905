/*
 * Builds a packet through chained calls, each of which sets one property and gives back the
 * builder. All setters go through Set, which applies them to the one packet held at the moment.
 * Build hands out that same packet without ending the work on it, so Reset has to come before the
 * next packet, or the one handed out is changed. No setter checks its value or whether it fits the
 * others.
 */
using System.Numerics;
using Velmor.Rules.LaneFight;

namespace Zurazar;

/// <summary>Fills the fields of a packet one by one: <c>builder.SetPlayerID(0).SetUnitID(3).Build()</c>.</summary>
public sealed class PacketBuilder
{
    /// <summary>
    /// Not readonly, since Reset replaces it. Properties that nobody sets keep the defaults of
    /// PacketObject.
    /// </summary>
    private PacketObject _packet = new();

    /// <summary>
    /// Calling a setter twice keeps the later value; the order among different setters doesn't
    /// matter to the builder.
    /// </summary>
    public PacketBuilder SetPlayerID(int value) => Set(packet => packet.PlayerID = value);

    public PacketBuilder SetUnitID(int value) => Set(packet => packet.UnitID = value);

    public PacketBuilder SetCardType(CardTypeE value) => Set(packet => packet.CardType = value);

    public PacketBuilder SetUnitPosition(Vector3 value) => Set(packet => packet.UnitPosition = value);

    /// <summary>
    /// A single number, unlike the position, which is a vector.
    /// </summary>
    public PacketBuilder SetUnitRotation(float value) => Set(packet => packet.UnitRotation = value);

    public PacketBuilder SetConditionType(ConditionTypeE value) => Set(packet => packet.ConditionType = value);

    public PacketBuilder SetConditionDuration(float value) => Set(packet => packet.ConditionDuration = value);

    public PacketBuilder SetUnitHealth(float value) => Set(packet => packet.UnitHealth = value);

    /// <summary>
    /// Separate from the unit's position: setting one leaves the other alone.
    /// </summary>
    public PacketBuilder SetSpawnPosition(Vector3 value) => Set(packet => packet.SpawnPosition = value);

    public PacketBuilder SetSpellType(SpellTypeE value) => Set(packet => packet.SpellType = value);

    public PacketBuilder SetSpellPosition(Vector3 value) => Set(packet => packet.SpellPosition = value);

    public PacketBuilder SetDamageAmount(float value) => Set(packet => packet.DamageAmount = value);

    public PacketBuilder SetEnemyPlayerID(int value) => Set(packet => packet.EnemyPlayerID = value);

    public PacketBuilder SetEnemyUnitID(int value) => Set(packet => packet.EnemyUnitID = value);

    /// <summary>
    /// A byte, as are the spell's id, the energy and both scores, so a caller with an int has to
    /// convert it and keep it within 0 to 255.
    /// </summary>
    public PacketBuilder SetCardID(byte value) => Set(packet => packet.CardID = value);

    public PacketBuilder SetSpellID(byte value) => Set(packet => packet.SpellID = value);

    public PacketBuilder SetEnergy(byte value) => Set(packet => packet.Energy = value);

    /// <summary>
    /// The array is passed on without a copy by the builder; the same goes for the spells.
    /// </summary>
    public PacketBuilder SetPlayerUnits(CardTypeE[] value) => Set(packet => packet.PlayerUnits = value);

    public PacketBuilder SetPlayerSpells(SpellTypeE[] value) => Set(packet => packet.PlayerSpells = value);

    public PacketBuilder SetEnergyScore1(byte value) => Set(packet => packet.EnergyScore1 = value);

    public PacketBuilder SetEnergyScore2(byte value) => Set(packet => packet.EnergyScore2 = value);

    public PacketBuilder SetEnergyStates(EnergyBooster.States value) => Set(packet => packet.EnergyStates = value);

    /// <summary>
    /// Sets the name alone. A caller who wants the length in the packet has to give it through
    /// SetEnemyNameLength as well.
    /// </summary>
    public PacketBuilder SetEnemyName(string value) => Set(packet => packet.EnemyName = value);

    public PacketBuilder SetEnemyNameLength(int value) => Set(packet => packet.EnemyNameLength = value);

    public PacketBuilder SetAttackEnemy(bool value) => Set(packet => packet.AttackEnemy = value);

    public PacketBuilder SetRange(float value) => Set(packet => packet.Range = value);

    public PacketBuilder SetCharged(bool value) => Set(packet => packet.Charged = value);

    public PacketBuilder SetHasAttackTarget(bool value) => Set(packet => packet.HasAttackTarget = value);

    public PacketBuilder SetEmojiID(int value) => Set(packet => packet.EmojiID = value);

    public PacketBuilder SetAvatarID(int value) => Set(packet => packet.AvatarID = value);

    /// <summary>The packet itself: what is set later changes it, too.</summary>
    public PacketObject Build() => _packet;

    /// <summary>Begins a new packet.</summary>
    public void Reset() => _packet = new();

    /// <summary>
    /// Runs the assignment at once on the current packet, so nothing is stored up until Build.
    /// Taking an action keeps each setter to one expression.
    /// </summary>
    private PacketBuilder Set(Action<PacketObject> set)
    {
        set(_packet);
        // The same builder, not a copy: two variables that hold it fill the same packet.
        return this;
    }
}
