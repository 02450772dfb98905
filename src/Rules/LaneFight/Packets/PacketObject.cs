using System.Numerics;
using Velmor.Rules.LaneFight;

namespace Zurazar;

/// <summary>The fields of one action. What its type does not carry stays as it is in a fresh object.</summary>
public sealed class PacketObject
{
    public PacketObject()
    {
    }

    /// <summary>Copies the fields; both then share the arrays.</summary>
    public PacketObject(PacketObject other)
    {
        CardID = other.CardID;
        SpellID = other.SpellID;
        PlayerID = other.PlayerID;
        UnitID = other.UnitID;
        CardType = other.CardType;
        UnitPosition = other.UnitPosition;
        UnitRotation = other.UnitRotation;
        ConditionType = other.ConditionType;
        ConditionDuration = other.ConditionDuration;
        UnitHealth = other.UnitHealth;
        SpawnPosition = other.SpawnPosition;
        SpellType = other.SpellType;
        SpellPosition = other.SpellPosition;
        DamageAmount = other.DamageAmount;
        EnemyPlayerID = other.EnemyPlayerID;
        EnemyUnitID = other.EnemyUnitID;
        Energy = other.Energy;
        EnergyScore1 = other.EnergyScore1;
        EnergyScore2 = other.EnergyScore2;
        EnergyStates = other.EnergyStates;
        EnemyName = other.EnemyName;
        EnemyNameLength = other.EnemyNameLength;
        PlayerUnits = other.PlayerUnits;
        PlayerSpells = other.PlayerSpells;
        AttackEnemy = other.AttackEnemy;
        Range = other.Range;
        Charged = other.Charged;
        HasAttackTarget = other.HasAttackTarget;
        EmojiID = other.EmojiID;
        AvatarID = other.AvatarID;
    }

    /// <summary>The card's place in its side's deck.</summary>
    public byte CardID { get; set; } = Unset.Byte;

    /// <summary>The spell's place, 0 or 1.</summary>
    public byte SpellID { get; set; }

    /// <summary>The side: 0 for the host's own player, 1 for the other; a draw's <see cref="NetworkActionE.GameOver"/> says 9.</summary>
    public int PlayerID { get; set; } = -1;

    /// <summary>The number that the host gave the unit.</summary>
    public int UnitID { get; set; } = -1;

    public CardTypeE CardType { get; set; } = CardTypeE.Error;

    public Vector3 UnitPosition { get; set; } = Unset.Vector;

    public float UnitRotation { get; set; } = Unset.Float;

    public ConditionTypeE ConditionType { get; set; } = ConditionTypeE.Error;

    /// <summary>In seconds.</summary>
    public float ConditionDuration { get; set; } = Unset.Float;

    public float UnitHealth { get; set; } = Unset.Float;

    public Vector3 SpawnPosition { get; set; } = Unset.Vector;

    public SpellTypeE SpellType { get; set; } = SpellTypeE.Error;

    public Vector3 SpellPosition { get; set; } = Unset.Vector;

    public float DamageAmount { get; set; } = Unset.Float;

    public int EnemyPlayerID { get; set; } = -1;

    public int EnemyUnitID { get; set; } = -1;

    public byte Energy { get; set; } = Unset.Byte;

    public byte EnergyScore1 { get; set; } = Unset.Byte;

    public byte EnergyScore2 { get; set; } = Unset.Byte;

    public EnergyBooster.States EnergyStates { get; set; } = EnergyBooster.States.Error;

    public string EnemyName { get; set; } = "";

    /// <summary>In bytes.</summary>
    public int EnemyNameLength { get; set; }

    public CardTypeE[] PlayerUnits { get; set; } = [.. Enumerable.Repeat(CardTypeE.Error, 8)];

    public SpellTypeE[] PlayerSpells { get; set; } = [SpellTypeE.Error, SpellTypeE.Error];

    public bool AttackEnemy { get; set; }

    public float Range { get; set; } = Unset.Float;

    public bool Charged { get; set; }

    public bool HasAttackTarget { get; set; }

    public int EmojiID { get; set; } = -1;

    public int AvatarID { get; set; } = -1;

    /// <summary>Whether every field that the type needs has been set.</summary>
    public bool IsReady(NetworkActionE pPacketType) => PacketLayout.Of(pPacketType) is { } layout && layout.IsReady(this);

    public static byte[] ToBytes(NetworkActionE pPacketType, PacketObject pPacketObject) =>
        PacketLayout.Of(pPacketType) is { } layout && layout.IsReady(pPacketObject)
            ? layout.Write(pPacketObject)
            : throw new BadPacketFormatException();

    public static PacketObject FromBytes(NetworkActionE pPacketType, ReadOnlySpan<byte> pData)
    {
        var packet = PacketLayout.Of(pPacketType)?.Read(pData);
        return packet?.IsReady(pPacketType) == true ? packet : throw new FormatException("Packet has bad Data layout");
    }

    internal static class Unset
    {
        public const byte Byte = 255;
        public const float Float = float.MaxValue;

        public static readonly Vector3 Vector = new(10000);
    }
}
