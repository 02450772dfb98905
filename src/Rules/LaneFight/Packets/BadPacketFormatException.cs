/*
 * Thrown by NetworkAction.FromBytes when a packet's type is missing or undefined.
 */
namespace Zurazar;

public sealed class BadPacketFormatException() : Exception("Bad Packet Format");
