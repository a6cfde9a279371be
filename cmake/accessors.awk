# Moves what a generated header defines of its messages' accessors into the source beside it: users needn't compile them.
/pragma GCC diagnostic push/ { isBelow = 1 }
isBelow && /^inline/ && last !~ /^template/ { isMoved = 1 }
{ last = $0 }
isMoved { sub(/^inline /, ""); moved[++movedCount] = $0 }
!isMoved { header[++headerCount] = $0 }
/^}/ { isMoved = 0 }
END {
  for (i = 1; i <= headerCount; i++) print header[i] >FILENAME
  source = FILENAME
  sub(/h$/, "cc", source)
  while ((getline line <source) > 0) lines[++count] = line
  close(source)
  for (i = 1; i <= count; i++) {
    if (lines[i] ~ /insertion_point\(namespace_scope\)/) for (k = 1; k <= movedCount; k++) print moved[k] >source
    print lines[i] >source
  }
}
